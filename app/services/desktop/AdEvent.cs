namespace Corvelle;

/// <summary>The events that the ad network reports about an ad.</summary>
internal enum AdEvent { OnAdLoaded, OnAdFailedToLoad, OnAdFailedToShow, OnAdOpening, OnAdDidRecordImpression, OnPaidEvent, OnUserEarnedReward, OnAdClosed }
