using Corvelle.Engine;

namespace Corvelle;

/// <summary>Takes the energy that the game server gives to each reader once.</summary>
internal sealed class freeBuy : VantorComponent
{
    private bool _isAsking;

    public void OnClick()
    {
        if (!_isAsking)
            StartRoutine(Take());
    }

    private static int Read(Json pool) => pool.Int ?? 0;

    private static void Accept(Json answer)
    {
        Config.GetInstance()?.FreeBuy = false;
        int gift = 0;
        if (Energie.GetInstance() is { } energy)
        {
            int bonus = Read(answer["energie_bonus"]);
            gift = bonus - (ConfigSettings.Settings.aioBuild ? Energie.AiOBonusEnergy : energy.GameBonusEnergy);
            if (ConfigSettings.Settings.aioBuild)
                energy.DisplayNRJ(bonus, energy.GameEnergy, energy.GameBonusEnergy);
            else
                energy.DisplayNRJ(Energie.AiOBonusEnergy, Read(answer["energie"]), bonus);
        }
        TrackingSpooler.Instance.TrackCurrencies();
        UI_EnergyPurchased.Instance?.Display(gift);
        UI_Shop.Instance?.ShowOffers();
    }

    private async Steps Take()
    {
        _isAsking = true;
        Json? answer;
        var form = new RequestForm { ["id"] = Progression.Instance.CurrentBook?.GetJIDFromSave() ?? SavesManager.Instance.GetSaveId() };
        using (LoadingManager.Instance.Cover())
            answer = await GetWWWCrypt.Ask(ConfigSettings.URL.FREE_BUY, form);
        _isAsking = false;
        if (answer == null)
        {
            await UI_Alert.Say(ServerKeeper.Explain());
            SceneService.Instance.ReloadScene(null);
        }
        else if (answer["ok"].Text != "1")
            UI_Alert.StaticDisplay(null, i18n.Translate("PURCHASE_FREE_ALLREADY"));
        else
            Accept(answer);
    }
}
