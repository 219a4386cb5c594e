/*
 * Runs the gift from the click to the new balance: OnClick starts Take, which sends the reader's
 * id to the server, stores it as a mark on this device and lets Accept display the energy. Recall
 * compares that mark with the current reader and withdraws the offer in Config, which
 * UI_Shop.ShowOffers then reads. The order of the last two calls in Take matters for this reason.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Requests the energy that the game server gives to each reader once.</summary>
internal sealed class freeBuy : VantorComponent
{
    private bool _isAsking;

    private static string Reader => Progression.Instance.CurrentBook?.GetJIDFromSave() ?? SavesManager.Instance.GetSaveId();

    public void OnClick()
    {
        if (!_isAsking)
            StartRoutine(Take());
    }

    /// <summary>Withdraws the offer if this reader has taken the gift before. Loading the game scene always offers it again.</summary>
    public static void Recall()
    {
        if (MyPrefs.GetString(VantorPrefs.SHOP_GIFT_TAKEN, otherwise: null) == Reader)
            Config.GetInstance()?.FreeBuy = false;
    }

    private static int Read(Json pool) => pool.Int ?? 0;

    private static void Accept(Json answer)
    {
        int gift = 0;
        if (Energie.GetInstance() is { } energy)
        {
            int bonus = Read(answer["energie_bonus"]);
            // The answer holds the new total, so the gift is the difference from the known one:
            // 120 after 100 gives 20.
            gift = bonus - (ConfigSettings.Settings.aioBuild ? Energie.AiOBonusEnergy : energy.GameBonusEnergy);
            if (ConfigSettings.Settings.aioBuild)
                energy.DisplayNRJ(bonus, energy.GameEnergy, energy.GameBonusEnergy);
            else
                energy.DisplayNRJ(Energie.AiOBonusEnergy, Read(answer["energie"]), bonus);
        }
        TrackingSpooler.Instance.TrackCurrencies();
        UI_EnergyPurchased.Instance?.Display(gift);
    }

    private async Coroutine Take()
    {
        _isAsking = true;
        Json? answer;
        var form = new RequestForm { ["id"] = Reader };
        using (LoadingManager.Instance.Cover())
            answer = await GetWWWCrypt.Ask(ConfigSettings.URL.FREE_BUY, form);
        _isAsking = false;
        if (answer == null || answer["error"].HasValue)
        {
            await UI_Alert.Say(ServerKeeper.Explain());
            SceneService.Instance.ReloadScene(null);
            return;
        }
        // The mark is stored for a refusal too, so that Recall also withdraws the offer from a
        // reader whom the server turns down.
        MyPrefs.SetString(VantorPrefs.SHOP_GIFT_TAKEN, form["id"]);
        if (answer["ok"].Text != "1")
            UI_Alert.StaticDisplay(null, i18n.Translate("PURCHASE_FREE_ALLREADY"));
        else
            Accept(answer);
        Recall();
        UI_Shop.Instance?.ShowOffers();
    }
}
