using Corvelle.Engine;

namespace Corvelle;

/// <summary>What a book asks its server for.</summary>
internal abstract partial class AbstractBook
{
    /// <summary>The server that the book is read from, ending in "/". Without one nothing is asked.</summary>
    public virtual string? BaseURL { get; set; } = ConfigSettings.Settings.host;

    /// <summary>The newest list of its contents; none when the server names none.</summary>
    public string? CDNHash { get; protected set; }

    /// <summary>The contents that <see cref="CDNHash"/> stands for are known.</summary>
    public bool IsCDNHashSet { get; protected set; }

    /// <summary>Where a purchase for this book goes.</summary>
    public string? GetServerUrl()
    {
        var settings = ConfigSettings.Settings;
        if (!settings.aioBuild)
            return settings.Host;
        return IsAIOBook ? settings.AIOHost : BaseURL;
    }

    /// <summary>The reader's name on the book's server; none before there is one.</summary>
    public string? GetJIDFromSave() => SavesManager.Instance.GetCurrentActiveProfile()?.GetGameInfos(HostBook)?.jid;

    /// <summary>Asks how far the reader has come. False when that failed.</summary>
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

    /// <summary>Makes the contents of the book known. False when that failed; the reader has been told.</summary>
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
