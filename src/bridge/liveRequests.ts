import * as WatchLiveService from '../catalogue/live/WatchLiveService';
import { reply } from './reply';

/** Live channels, what they show now and next, and their guides. */
export const liveRequests = {
  getWatchLiveForSection: (requestId: string, sectionNavigation: string) =>
    reply(requestId, () => WatchLiveService.getWatchLiveForSection(sectionNavigation)),

  getWatchLiveForClassification: (requestId: string, classification: string) =>
    reply(requestId, () => WatchLiveService.getWatchLiveForClassification(classification)),

  getWatchLiveForServiceKey: (requestId: string, serviceKey: string) =>
    reply(requestId, () => WatchLiveService.getWatchLiveForServiceKey(serviceKey)),

  getWatchLiveChannel: (requestId: string, nowAndNextUrl: string, classification: string) =>
    reply(requestId, () => WatchLiveService.getWatchLiveChannel(nowAndNextUrl, classification)),

  getWatchLiveNowListings: (requestId: string, sectionNavigation: string) =>
    reply(requestId, () => WatchLiveService.getWatchLiveNowListings(sectionNavigation)),

  getChannelsForSection: (requestId: string, sectionNavigation: string) =>
    reply(requestId, () => WatchLiveService.getChannelsForSection(sectionNavigation)),

  getTVGuideForChannel: (requestId: string, scheduleUrl: string, classification: string) =>
    reply(requestId, () => WatchLiveService.getGuideForChannel(scheduleUrl, classification)),
};
