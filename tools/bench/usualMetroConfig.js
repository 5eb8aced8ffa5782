const { resolve } = require('node:path');
const { getDefaultConfig } = require('@react-native/metro-config');

module.exports = getDefaultConfig(resolve(__dirname, '../..'));
