using Corvelle.Engine;

namespace Corvelle;

/// <summary>The game server's response when a reader connects, for the whole app or for one book. Missing values are 0 or empty.</summary>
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

    /// <summary>The balances, to be read by the <see cref="CurrencyManager"/>.</summary>
    public Json Balances { get; }

    /// <summary>The purchases and the time of the first visit, to be read by the <see cref="Bank"/>.</summary>
    public Json Purchases { get; }

    /// <summary>Energy that can be spent in every book.</summary>
    public int SharedEnergy { get; }

    /// <summary>Remaining energy of today for this book.</summary>
    public int Energy { get; }

    public int BonusEnergy { get; }

    /// <summary>Energy added in the single-story app because a new day has begun.</summary>
    public int EnergyOfTheDay { get; }

    /// <summary>True if this save of the single-story app was transferred into the library.</summary>
    public bool IsInLibrary { get; }

    /// <summary>The names that the reader has typed.</summary>
    public Json Names { get; }

    /// <summary>The reader's progress in the books.</summary>
    public Json Progress { get; }

    /// <summary>The reader's player ids in single games, by game id.</summary>
    public Json Games { get; }

    /// <summary>The secret scenes that the reader has won.</summary>
    public string[] Pictures { get; }

    /// <summary>The reader's A/B test group; null if she has none.</summary>
    public string? Group { get; }

    /// <summary>The reader's new id if the server has given her another save; otherwise null.</summary>
    public string? OtherId { get; }

    /// <summary>Connects a reader. Returns null if there is no response, or if the server refuses.</summary>
    /// <param name="id">Id of the reader's save, or her player id in one game. Without an id the server refuses the request.</param>
    /// <param name="book">The book to connect for; null for the current book.</param>
    /// <param name="addBook">False if the request is about the whole library and not about a book. The single-story app always names its game.</param>
    public static async Coroutine<ConnectAnswer?> Ask(string? id, AbstractBook? book = null, bool addBook = true)
    {
        var form = new RequestForm();
        GetWWWCrypt.AddDeviceInfo(form);
        if (id != null)
            form["id"] = id;
        if (id == SavesManager.Instance.GetSaveId())
            SavesManager.Instance.GetCurrentActiveProfile()?.AddOwner(form);
        var answer = await GetWWWCrypt.Ask(ConfigSettings.URL.CONNECT, form, addBook || !ConfigSettings.Settings.aioBuild, book);
        return answer is { Count: > 1 } && !answer["error"].HasValue ? new(answer) : null;    // with a single member the response contains only its digest
    }
}
