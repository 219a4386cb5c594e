using Corvelle.Engine;

namespace Corvelle;

/// <summary>The requests of a book to its server.</summary>
internal abstract partial class AbstractBook
{
    /// <summary>Address of the book's server, ending in "/". If it is null, <see cref="RetrieveProgression"/> sends no request.</summary>
    public virtual string? BaseURL { get; set; } = ConfigSettings.Settings.host;

    /// <summary>Hash of the newest content manifest; null if the server names none.</summary>
    public string? CDNHash { get; protected set; }

    /// <summary>Whether the manifest of <see cref="CDNHash"/> is loaded.</summary>
    public bool IsCDNHashSet { get; protected set; }

    /// <summary>Address of the game server to which this book belongs.</summary>
    public string? GetServerUrl()
    {
        var settings = ConfigSettings.Settings;
        if (!settings.aioBuild)
            return settings.Host;
        return IsAIOBook ? settings.AIOHost : BaseURL;
    }

    /// <summary>The reader's id on the book's server; null until she has one.</summary>
    public string? GetJIDFromSave() => SavesManager.Instance.GetCurrentActiveProfile()?.GetGameInfos(HostBook)?.jid;

    /// <summary>Requests the reader's progress. Returns false on failure.</summary>
    public async Coroutine<bool> RetrieveProgression()
    {
        string? jid = GetJIDFromSave();
        if (BaseURL == null || string.IsNullOrEmpty(jid))
            return true;
        if (await ConnectAnswer.Ask(jid, this) is not { } answer)
            return false;
        ApplyConnect(answer);
        return true;
    }

    /// <summary>Loads the content manifest of the book. On failure the reader is told, and false is returned.</summary>
    public virtual async Coroutine<bool> UpdateCDNWithHash()
    {
        if (IsCDNHashSet)
            return true;
        if (string.IsNullOrEmpty(CDNHash))
        {
            if (await GetWWWCrypt.Ask(ConfigSettings.URL.CONFIG, []) is not { } answer)
            {
                await UI_Alert.Say(ServerKeeper.Explain());
                return false;
            }
            CDNHash = answer["cdnHash"].Text;
        }
        await VersionManager.Instance.OnlineSetup(CDNHash, BookGame.MachineName);
        IsCDNHashSet = true;
        return true;
    }

    protected virtual void ApplyConnect(ConnectAnswer answer)
    {
        if (answer.Progress.HasValue)
            SetConnectProgressionJson(answer.Progress);
        if (answer.Names.HasValue)
            SavesManager.Instance.GetCurrentActiveProfile()?.LoadTokensFromJSON(ID, answer.Names, sendChangeEvent: true);
        (Energy, BonusEnergy) = (answer.Energy, answer.BonusEnergy);
    }
}
