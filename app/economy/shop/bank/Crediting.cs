namespace Corvelle;

/// <summary>Credits the rewards of a purchase. If one of them can't be credited, that is logged, and the others are credited all the same.</summary>
internal sealed class Crediting(PurchaseData purchase)
{
    private readonly ShopItem _item = purchase.ShopItem!;
    private bool _isOwned;

    private static Progression Progression => Progression.Instance;

    public void Run()
    {
        foreach (var reward in _item.Rewards)
            Give(reward);
    }

    /// <summary>Unlocks an item that was bought on another device. Currencies are skipped, because the server's balances contain them.</summary>
    public void ShowOwned()
    {
        _isOwned = true;
        foreach (var reward in _item.Rewards.Where(static reward => reward.RewardType != RewardTypeEnum.CURRENCY))
            Give(reward);
    }

    private static void Refuse(Reward reward, string details) => Log.Error($"CreditRewards: {reward.RewardType}", details, source: nameof(Bank));

    private void Give(Reward reward)
    {
        switch (reward.RewardType)
        {
            case RewardTypeEnum.MINI_SERIES:
                GiveMiniSeries(reward);
                break;
            case RewardTypeEnum.SIDE_STORY:
                GiveSideStory(reward);
                break;
            case RewardTypeEnum.SIDE_STORIES_PACK:
                GiveSideStories(reward);
                break;
            case RewardTypeEnum.SECRET_SCENE:
                OpenSecretScene();
                break;
            case RewardTypeEnum.DAILY_LOGIN_BONUS:
                var gifts = RewardsManager.DailyLoginBonusController;
                Track("DailyLoginBonusSaving", 1, $"{gifts.PreviousLevel}");
                gifts.PurchaseSavingSuccess();
                break;
            case RewardTypeEnum.CURRENCY:
                if (reward.CurrencyType == Currencies.CurrencyTypeEnum.Diamond)      // energy is left to the popup that shows it
                    CurrencyManager.Instance.AddCurrencyAmount(reward.CurrencyType, (int)reward.Amount);
                Track($"{reward.CurrencyType}", (int)reward.Amount, $"{reward.Amount}x{reward.CurrencyType}");
                break;
        }
    }

    private void GiveMiniSeries(Reward reward)
    {
        int id = _item.IsDefaultTypeMiniSeries ? purchase.BookId : _item.FirstReward!.BookId;
        if (!purchase.IsAiOBook)
            Refuse(reward, "Can't credit reward of this type for non migrated story.");
        else if (Progression.GetBook(id) is { } series)
        {
            series.SetAsPaid();
            Track("MiniSeries", 1, $"{id}");
        }
        else
            Refuse(reward, $"Can't find book with id:{id}");
    }

    private void GiveSideStory(Reward reward)
    {
        if (FindSideStory(reward) is { } story)
        {
            story.SetAsPaid(isPack: _isOwned);       // isPack suppresses the question whether the reader wants to open the story now
            Track("VY", 1, $"{story.ID}");
        }
        else
            Refuse(reward, $"Can't find side story with id:{(purchase.IsAiOBook ? reward.BookId : purchase.StoryId)} and game id: {purchase.GameId}");
    }

    /// <summary>If a default item was bought, the purchase contains the story; any other item contains it itself.</summary>
    private SideStory? FindSideStory(Reward reward)
    {
        if (purchase.IsAiOBook && !_item.IsDefaultTypeSideStory)
            return Progression.GetBook(reward.BookId) as SideStory;
        var book = Progression.GetBook(purchase.BookId);
        return book as SideStory ?? book?.BookGame.GetSideStory(purchase.StoryId);
    }

    private void GiveSideStories(Reward reward)
    {
        if (purchase.IsAiOBook)
            Refuse(reward, $"Inconsistency: {reward.RewardType} are for non migrated retrocompatibility only, don't use on AiO book.");
        else if (!_item.IsDefaultTypeSideStoriesPack)
            Refuse(reward, "Inconsistency: SIDE_STORIES_PACK should be used in the unique default pack ONLY. Don't use the reward type elsewhere.");
        else if ((Progression.GetBook(purchase.BookId)?.BookGame
            ?? Progression.GetGame(purchase.GameId)) is { } game)      // GetBook doesn't find a game that is a single book
        {
            game.PaySideStoriesPack();
            Track("VYPack", 1, $"{purchase.BookId}");
        }
        else
            Refuse(reward, $"Could not get AbstractBookProgressionGraphItem book or AbstractBookProgressionGraphItem.BookGame from purchaseData.BookId ({purchase.BookId})");
    }

    /// <summary>
    /// If the reader is still at the line that leads to the secret scene, opens it, at once or when she has read the line.
    /// Otherwise the popup tells her where to find it.
    /// </summary>
    private void OpenSecretScene()
    {
        Track("SecretScene", 1, TrackingSpooler.GetProgressDetails());
        if (!purchase.IsAtDoor)
            return;
        HistoireGoogleFU.GetInstance()?.OpenDoor();
        if (AIOUnlockSecretScene.Instance is { IsShown: true } door)
            door.UI_PlaySecretScene();
        else if (UI_SecretSceneSelector.Instance is { IsShown: true } selector)
            selector.GoToSecretScene();
    }

    private void Track(string type, int amount, string detail) => TrackingSpooler.Instance.TrackReward("IAP", _item.Id, _item.Title, type, amount, detail);
}
