using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// The energy that is spent on reading the current book: today's energy, the bonus of the book, and the bonus that all books share.
/// The game server holds the balances. This class caches them, and requests each step of the story.
/// </summary>
internal sealed class Energie : VantorComponent
{
    private const int Premium = 2;

    /// <summary>With this much energy or less, the single-story app offers its video of the day.</summary>
    private const int LowEnergy = 100;

    private bool _isSettingShared;

    /// <summary>The kind of energy that reading takes. It takes none in a free part (Free), and in bought books and side stories (Premium).</summary>
    public enum EnergySpendingType { Unknown, Daily, GameBonus, AiOBonus, Free, Premium }

    public event Callback? OnEnergyValuesChangedEvent;

    /// <summary>Passes the previous type and the new one, which may be equal.</summary>
    public event Action<EnergySpendingType, EnergySpendingType>? OnEnergySpendingTypeChangedEvent;

    /// <summary>Remaining energy of today.</summary>
    public int GameEnergy { get; private set; }

    public int GameBonusEnergy { get; private set; }

    /// <summary>Energy that all books of the multi-story app share. The currency manager stores it, so that it outlives the scene.</summary>
    public static int AiOBonusEnergy => CurrencyManager.Instance.GetCurrencyAmount(Currencies.CurrencyTypeEnum.Energy);

    /// <summary>Maximum of <see cref="GameEnergy"/>; 0 until the server has sent it.</summary>
    public int MaxEnergy { get; set; }

    public EnergySpendingType SpendingType { get; private set; }

    /// <summary>Energy that was won or bought. It is spent when today's is used up.</summary>
    public int TotalBonusEnergy => GameBonusEnergy + AiOBonusEnergy;

    public int TotalEnergy => GameEnergy + TotalBonusEnergy;

    private static bool IsMultiStory => ConfigSettings.Settings.aioBuild;

    private static AbstractBook? Book => Progression.Instance.CurrentBook;

    /// <summary>Null in scenes that neither show nor spend energy.</summary>
    public static Energie? GetInstance() => Services.Find<Energie>();

    /// <summary>Requests the next screen from the server, which takes the energy for it.</summary>
    /// <param name="adMultiplier">Whether the reader has watched an ad to double her rewards.</param>
    /// <returns>The next screen; null if the request was refused or failed. The reader has been told why then, unless she has left the story.</returns>
    public async Coroutine<Json?> Decrease(bool adMultiplier)
    {
        var (progression, place) = (Progression.Instance, Progression.Instance.ProgressionValues);
        var form = new RequestForm
        {
            ["chapitre"] = $"{progression.CurrentChapterAbsoluteId}",
            ["scene"] = $"{place.sceneId}",
            ["phrase"] = $"{place.phraseId}",
            ["next"] = HistoireGoogleFU.GetInstance()?.CurrentScreenDBRow?._NEXT,
            ["lg"] = Book?.StoryTranslation.GetCurrentTranslation() ?? i18n.GetInstance().GetCurrentAppLanguage(),
            ["id"] = Book?.GetJIDFromSave(),
        };
        if (adMultiplier)
            form["ad"] = "1";
        if (Progression.GetCurrentStory() is > 0 and var story)
            form["story"] = $"{story}";
        Log.Debug("Decreasing energy", "sending request");
        var answer = await GetWWWCrypt.Ask(ConfigSettings.URL.SPEND_ENERGY, form);
        Log.Debug("Decreasing energy", "request received");
        bool hasValues = answer != null && ParseDecreaseResult(answer);
        if (answer?["ok"].Text == "1")
            return answer;
        if (!Alive(this) || SceneService.Instance.IsLeaving)
            return null;                         // the reader has left the story, or the scene is closing because her save was deleted

        HistoireGoogleFU.GetInstance()?.ClearLoading();
        if (hasValues)
            DisplayAlert();
        else
            await TellError();
        return null;
    }

    /// <summary>Updates the balances from the answer to a step.</summary>
    /// <returns>False if the answer contains no balance.</returns>
    public bool ParseDecreaseResult(Json answer)
    {
        // Updates one balance. Returns whether energy was taken from it: it has changed, and wasn't 0 before.
        bool Take(string key, int before, Action<int> keep)
        {
            if (answer[key].Int is not { } value || value == before)
                return false;
            keep(value);
            return before != 0;
        }
        bool wasEmpty = TotalEnergy == 0;
        bool daily = Take("energie", GameEnergy, value => GameEnergy = value);
        bool gameBonus = Take("energie_bonus", GameBonusEnergy, value => GameBonusEnergy = value);
        UpdateHostBook(GameEnergy, GameBonusEnergy);
        int shared = AiOBonusEnergy;
        bool aioBonus = Take("nrj", shared, SetAiOBonusEnergy);
        if (AiOBonusEnergy != shared)
            TrackingSpooler.Instance.TrackCurrencies();

        if (answer["free"].Int is >= 1 and var free)
        {
            UpdateSpendingType(true, GetFreeEnum(free));
        }
        else
        {
            UpdateSpendingType(daily, EnergySpendingType.Daily);
            UpdateSpendingType(gameBonus, EnergySpendingType.GameBonus);
            UpdateSpendingType(aioBonus, EnergySpendingType.AiOBonus);
        }
        OnEnergyValuesChangedEvent?.Invoke();
        if (!IsMultiStory && TotalEnergy == 0 && !wasEmpty)
            Joueur.VideoDuJourStatic();
        return new[] { "energie", "energie_bonus", "nrj" }.Any(key => answer[key].Int != null);
    }

    /// <summary>Sets the kind of energy that the received screen takes.</summary>
    /// <param name="freeValue">The server's value: 0 if reading takes energy, 1 if it is free, 2 for premium.</param>
    public void SetFreeReading(int freeValue)
    {
        var before = SpendingType;
        SpendingType = freeValue switch
        {
            >= 1 => GetFreeEnum(freeValue),
            _ when GameEnergy >= 1 => EnergySpendingType.Daily,
            _ when GameBonusEnergy >= 1 => EnergySpendingType.GameBonus,
            _ when AiOBonusEnergy >= 1 => EnergySpendingType.AiOBonus,
            _ => EnergySpendingType.Daily,
        };
        OnEnergySpendingTypeChangedEvent?.Invoke(before, SpendingType);
    }

    public static EnergySpendingType GetFreeEnum(int freeValue)
    {
        if (freeValue < 1)
            return EnergySpendingType.Unknown;
        return freeValue == Premium || Progression.GetCurrentStory() > 0 || Book is { IsPurchased: true }
            ? EnergySpendingType.Premium : EnergySpendingType.Free;
    }

    public void UpdateSpendingType(bool hasSpent, EnergySpendingType type)
    {
        if (!hasSpent || type == SpendingType)
            return;
        var before = SpendingType;
        SpendingType = type;
        Log.Debug("Decreasing energy", $"Changing spending type from {before} to {type}");
        OnEnergySpendingTypeChangedEvent?.Invoke(before, type);
    }

    /// <summary>Sets all balances and notifies the screens that show them.</summary>
    /// <param name="gameEnergy">Negative for the maximum.</param>
    public void DisplayNRJ(int aioBonusEnergy, int gameEnergy, int gameBonusEnergy)
    {
        SetAiOBonusEnergy(aioBonusEnergy);
        GameBonusEnergy = gameBonusEnergy;
        GameEnergy = gameEnergy < 0 ? MaxEnergy : gameEnergy;
        UpdateHostBook(gameEnergy, gameBonusEnergy);
        if (!IsMultiStory)
            SavesManager.Instance.GetCurrentActiveProfile()?.SetGameEnergies(0, GameEnergy, gameBonusEnergy);
        OnEnergyValuesChangedEvent?.Invoke();
        if (IsMultiStory || GameEnergy > LowEnergy)
            return;
        Log.Debug($"videoDuJour Energie DisplayNRJ <= {LowEnergy}");
        Joueur.VideoDuJourStatic();
    }

    /// <summary>Adds bought energy to the shown balance before the server's new balance is applied.</summary>
    public void LocalUpdateEnergyDisplayed(int amount)
    {
        if (IsMultiStory)
            DisplayNRJ(AiOBonusEnergy + amount, GameEnergy, GameBonusEnergy);
        else
            DisplayNRJ(AiOBonusEnergy, GameEnergy, GameBonusEnergy + amount);
    }

    public void CallbackMaxEnergy(Json answer)
    {
        var value = answer["max_nrj"];
        if (!value.HasValue)
            return;
        if (value.Int == null)
            Log.Error("unable to parse energy", value.Text);
        MaxEnergy = value.Int ?? 0;
        OnEnergyValuesChangedEvent?.Invoke();
    }

    /// <summary>Switches to the energy of the book that was opened. In the single-story app all books use the same energy.</summary>
    public void UpdateEnergyFromGame()
    {
        if (IsMultiStory)
        {
            var payer = Book?.HostBook;
            (GameEnergy, GameBonusEnergy) = (Math.Max(0, payer?.Energy ?? 0), payer?.BonusEnergy ?? 0);
        }
        SpendingType = EnergySpendingType.Unknown;
    }

    public void PopupBanque() => OpenShop();

    protected override void OnCreate()
    {
        KeepOnlyFirst(this);
        CurrencyManager.Instance.OnCurrencyUpdate += OnCurrencyUpdate;
        WhenDestroyed(() => CurrencyManager.Instance.OnCurrencyUpdate -= OnCurrencyUpdate);
    }

    protected override void OnFirstFrame() => Progression.Instance.OnBookChangedEvent += UpdateEnergyFromGame;

    protected override void OnDestroy() => Progression.Instance.OnBookChangedEvent -= UpdateEnergyFromGame;

    /// <summary>Handles changes of the shared energy that weren't made by this class, but by a server answer or a purchase.</summary>
    private void OnCurrencyUpdate(Currencies.CurrencyTypeEnum currency, int amount)
    {
        if (currency == Currencies.CurrencyTypeEnum.Energy && !_isSettingShared)
            OnEnergyValuesChangedEvent?.Invoke();
    }

    /// <summary>Suppresses <see cref="OnEnergyValuesChangedEvent"/>: the caller raises it once, when all balances are set.</summary>
    private void SetAiOBonusEnergy(int value)
    {
        _isSettingShared = true;
        CurrencyManager.Instance.SetCurrencyAmount(Currencies.CurrencyTypeEnum.Energy, value);
        _isSettingShared = false;
    }

    private static async Coroutine TellError()
    {
        await UI_Alert.Say(ServerKeeper.Explain());
        SceneService.Instance.ReloadScene(null);
    }

    private static void UpdateHostBook(int energy, int bonusEnergy)
    {
        if (IsMultiStory && Book?.HostBook is { } book)
            (book.Energy, book.BonusEnergy) = (Math.Max(0, energy), Math.Max(0, bonusEnergy));
    }

    private void DisplayAlert()
    {
        if (UI_OutOfEnergy.Instance is { } popup)
            popup.Show(OpenShop);
        else
            UI_Alert.StaticDisplay(OpenShop, i18n.Translate("PAS_ASSEZ_ENERGIE"));
    }

    private void OpenShop()
    {
        if (AIOMenuBar.Instance != null)
            UINavigationHelper.OpenMainShop(Currencies.CurrencyTypeEnum.Energy);
        else if (UI_Shop.Instance is { } shop)
            shop.Show();
        else
            Log.Error("Object UI not found", "There is no shop in this scene.");
    }
}
