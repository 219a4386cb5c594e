namespace Corvelle;

/// <summary>What the ad network tells about an ad.</summary>
internal enum AdEvent { OnAdLoaded, OnAdFailedToLoad, OnAdFailedToShow, OnAdOpening, OnAdDidRecordImpression, OnPaidEvent, OnUserEarnedReward, OnAdClosed }
