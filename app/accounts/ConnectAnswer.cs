using Corvelle.Engine;

namespace Corvelle;

/// <summary>What the game server knows of a reader: in all, or in one book. What it doesn't tell is 0 or empty.</summary>
internal sealed record ConnectAnswer
{
    internal ConnectAnswer(Json answer)
    {
        Json Inner(string name) => Json.Parse(answer[name].Text, $"The answer to connect, {name}");
        Balances = Purchases = answer;
        SharedEnergy = answer["nrj"].Int ?? 0;
        Energy = answer["energie"].Int ?? 0;
        BonusEnergy = answer["energie_bonus"].Int ?? 0;
        EnergyOfTheDay = answer["energieDuJour"].Int ?? 0;
        IsInLibrary = answer["mco"].Int is not (null or 0);
        Names = Inner("token");
        Progress = Inner("progress");
        Games = Inner("games");
        Pictures = answer["image"].Text?.Split(',') ?? [];
        Group = answer["ab_grp"].Text;
        OtherId = answer["fusion_id"].Text is { Length: > 0 } id ? id : null;
    }

    /// <summary>For the <see cref="CurrencyManager"/>, which knows the currencies.</summary>
    public Json Balances { get; }

    /// <summary>For the <see cref="Bank"/>: what was bought, and since when this reader reads.</summary>
    public Json Purchases { get; }

    /// <summary>Pays in every book.</summary>
    public int SharedEnergy { get; }

    /// <summary>The book's own.</summary>
    public int Energy { get; }

    public int BonusEnergy { get; }

    /// <summary>What a new day has brought the app with one game.</summary>
    public int EnergyOfTheDay { get; }

    /// <summary>The library has taken over the save of the app with one game.</summary>
    public bool IsInLibrary { get; }

    /// <summary>The names that the reader has typed.</summary>
    public Json Names { get; }

    /// <summary>How far she has come.</summary>
    public Json Progress { get; }

    /// <summary>Her names on the servers of single games.</summary>
    public Json Games { get; }

    /// <summary>The secret scenes that she has won.</summary>
    public string[] Pictures { get; }

    /// <summary>The group in which new things are tried out.</summary>
    public string? Group { get; }

    /// <summary>The id under which the server keeps her from now on, if that is another one.</summary>
    public string? OtherId { get; }

    /// <summary>Gets none without an answer, and when the server refuses.</summary>
    /// <param name="id">The reader's, or her name on the server of one game. None lets the server say who she is.</param>
    /// <param name="book">Another one than the current book.</param>
    /// <param name="addBook">Off: she is in the library, whatever lies open. The app with one game always says which one it is, and so whose save.</param>
    public static async Coroutine<ConnectAnswer?> Ask(string? id, AbstractBook? book = null, bool addBook = true)
    {
        var form = new RequestForm();
        GetWWWCrypt.AddDeviceInfo(form);
        if (id != null)
            form["id"] = id;
        if (id == SavesManager.Instance.GetSaveId())
            SavesManager.Instance.GetCurrentActiveProfile()?.AddOwner(form);
        var answer = await GetWWWCrypt.Ask(ConfigSettings.URL.CONNECT, form, addBook || !ConfigSettings.Settings.aioBuild, book);
        return answer is { Count: > 1 } && !answer["error"].HasValue ? new(answer) : null;    // one member is the digest alone
    }
}
