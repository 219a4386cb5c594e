/*
 * Announces that a purchase has arrived, lists its rewards and tells the caller when the popup is
 * closed. Template builds the popup, a Display overload stores the callback and sets the text, and
 * Hide invokes the callback. The callback stays in its field until another Display replaces it;
 * the overload without parameters relies on that and passes the stored one on.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Confirms a purchase of diamonds, stories or a scene. For energy there is <see cref="UI_EnergyPurchased"/>.</summary>
internal sealed class UI_ItemPurchased : PurchasePopup, ISingleton<UI_ItemPurchased>
{
    private Callback? _callback;

    public static UI_ItemPurchased? Instance => Services.Find<UI_ItemPurchased>();

    public static SceneObject Template()
    {
        var popup = new UI_ItemPurchased();
        // The keys pair a time with a scale: the sign starts at 0.7 of its size, overshoots to
        // 1.08 after 0.4 seconds and settles at 1 after 0.8.
        popup._subAnimation.Clip = new("arrival", 0.8f) { Scale = { { 0, 0.7f }, { 0.4f, 1.08f }, { 0.8f, 1 } } };
        var sign = Theme.Image(IconName.Unlock, 120, Theme.Palette.Accent).With(popup._subAnimation);
        return popup.Build(sign);
    }

    /// <param name="callback">Called when the popup closes.</param>
    /// <param name="note">An additional text below the list.</param>
    public void Display(ShopItem item, Callback? callback, string note = "")
    {
        _callback = callback;
        Ask($"{i18n.Translate("PURCHASE_ARRIVED")}\n<size=130%>{string.Join('\n', item.Rewards.Select(NameOf))}</size>{(note == "" ? "" : $"\n{note}")}");
        // Rewards of 50 energy, 10 diamonds and 20 energy make 70 here; an item without energy
        // makes 0.
        Bank.Instance.ShowBoughtEnergy(item.Rewards
            .Where(static reward => reward.CurrencyType == Currencies.CurrencyTypeEnum.Energy)
            .Sum(static reward => (int)reward.Amount));
    }

    /// <summary>Doesn't name what was bought.</summary>
    public void Display() => Display("", int.MinValue, _callback);

    /// <param name="sku">Id of the product in the store.</param>
    public void Display(string sku, int story, Callback? callback)
    {
        _callback = callback;
        Log.Debug(sku, $"{story}");
        Ask(i18n.Translate("PURCHASE_ARRIVED"));
    }

    public override void Hide()
    {
        // Read before base.Hide, which can change it. Hiding a popup that isn't shown thus doesn't
        // invoke the callback.
        bool wasShown = IsShown;
        base.Hide();
        if (wasShown)
            _callback?.Invoke();
    }

    private static string NameOf(Reward reward) => reward.RewardType switch
    {
        RewardTypeEnum.CURRENCY => AmountOf(reward),
        RewardTypeEnum.SECRET_SCENE => i18n.Translate("PRODUCT_SECRETSCENE"),
        RewardTypeEnum.SIDE_STORIES_PACK => i18n.Translate("PRODUCT_SIDESTORIES"),
        RewardTypeEnum.DAILY_LOGIN_BONUS => i18n.Translate("PRODUCT_GIFTSERIES"),
        _ => Progression.Instance.GetBook(reward.BookId) switch
        {
            SideStory story => story.DisplayName,
            { } book => book.BookGame.DisplayName,
            null => i18n.Translate("PRODUCT_SIDESTORY"),
        },
    };
}
