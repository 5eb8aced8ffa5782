import { xmlElements } from './xmlElements';

test('texts and attributes come decoded, whatever stands around them', () => {
  const xml = `<?xml version="1.0"?>
    <apps><app id='12' name="a &gt; b" >Tom &amp; Ann&#39;s &#x1F4FA; &unknown; &#1114112;</app
    ><app>Other</app><apple id="3">no</apple><app/><app id="4"><b>no</b></app></apps>`;
  const [first, second, ...others] = xmlElements(xml, 'app');
  expect(first).toMatchObject({ text: "Tom & Ann's 📺 &unknown; &#1114112;" });
  expect(['id', 'name', 'version'].map((name) => first!.attribute(name))).toEqual(['12', 'a > b', null]);
  expect([second!.text, second!.attribute('id')]).toEqual(['Other', null]);
  expect(others).toEqual([]);
});
