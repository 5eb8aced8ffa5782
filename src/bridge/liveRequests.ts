import * as WatchLiveService from '../catalogue/live/WatchLiveService';
import type { LiveRequests } from '../host/appContract';
import { given } from './catalogueRequests';
import type { Answers } from './reply';

/** Live channels, what they show now and next, and their guides. */
export const liveRequests: Answers<LiveRequests> = {
  getWatchLiveForSection: (sectionNavigation) => WatchLiveService.getWatchLiveForSection(sectionNavigation),
  getWatchLiveForClassification: (classification) => WatchLiveService.getWatchLiveForClassification(classification),
  getWatchLiveForServiceKey: (serviceKey) => WatchLiveService.getWatchLiveForServiceKey(serviceKey),
  getWatchLiveChannel: (nowAndNextUrl, classification) =>
    WatchLiveService.getWatchLiveChannel(nowAndNextUrl, classification),
  getWatchLiveNowListings: (sectionNavigation) => WatchLiveService.getWatchLiveNowListings(sectionNavigation),
  getChannelsForSection: (sectionNavigation) => WatchLiveService.getChannelsForSection(sectionNavigation),
  getTVGuideForChannel: (scheduleUrl, classification) =>
    WatchLiveService.getGuideForChannel(given(scheduleUrl), classification),
};
