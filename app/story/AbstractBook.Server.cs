using System.Globalization;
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

    /// <summary>Asks how far the reader has come.</summary>
    /// <param name="callback">Gets whether it failed.</param>
    public void RetrieveProgression(Action<bool> callback)
    {
        string? jid = GetJIDFromSave();
        if (BaseURL == null || string.IsNullOrEmpty(jid))
        {
            callback(false);
            return;
        }
        var form = new RequestForm();
        GetWWWCrypt.AddDeviceInfo(form);
        form["id"] = jid;
        if (this is not Game)                    // a game is known by the reader's name alone
            form["bk"] = ID.ToString(CultureInfo.InvariantCulture);
        GetWWWCrypt.POST(
            ConfigSettings.GetURLFor(ConfigSettings.URL.CONNECT),
            form,
            answer =>
            {
                ApplyConnect(answer);
                callback(false);
            },
            () => callback(true));
    }

    /// <summary>Makes the contents of the book known.</summary>
    /// <param name="callback">Gets whether it failed; the reader has been told.</param>
    public virtual async Steps UpdateCDNWithHash(Action<bool> callback)
    {
        if (IsCDNHashSet)
        {
            callback(false);
            return;
        }
        if (string.IsNullOrEmpty(CDNHash))
        {
            Json? answer = null;
            await Wait.For(GetWWWCrypt.POST(ConfigSettings.GetURLFor(ConfigSettings.URL.CONFIG), [], result => answer = result));
            if (answer == null)
            {
                await UI_Alert.Say(Translate("ERROR_OCCURED"));
                callback(true);
                return;
            }
            CDNHash = answer["cdnHash"].Text;
        }
        await VersionManager.Instance.OnlineSetup(CDNHash, BookGame.MachineName);
        IsCDNHashSet = true;
        callback(false);
    }

    protected virtual void ApplyConnect(Json answer)
    {
        if (answer["progress"].HasValue)
            SetConnectProgressionJson(Json.Parse(answer["progress"].Text, "The answer to connect, progress"));
        if (answer["token"].HasValue)
        {
            var tokens = Json.Parse(answer["token"].Text, "The answer to connect, token");
            SavesManager.Instance.GetCurrentActiveProfile()?.LoadTokensFromJSON(ID, tokens, sendChangeEvent: true);
        }
        Energy = answer["energie"].Int ?? 0;
        BonusEnergy = answer["energie_bonus"].Int ?? 0;
    }
}
