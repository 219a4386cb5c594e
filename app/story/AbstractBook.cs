using Corvelle.Engine;

namespace Corvelle;

/// <summary>What the game server knows by a number: a game, a season or a side story.</summary>
internal abstract partial class AbstractBook : AbstractGraphItem
{
    public const string BOOK_TYPE_CLASSIC = "classic";
    public const string BOOK_TYPE_LONG_RUNNER = "long";
    public const string BOOK_TYPE_MINI_SERIES = "miniseries";
    public const string BOOK_TYPE_VELAMY = "vly";
    public const string BOOK_TYPE_EXTRA_EVENT = "xes";

    /// <summary>An energy that nobody has told yet.</summary>
    protected const int Unknown = -1;

    protected bool _purchased;
    private bool _doNeedInputTokenFromPlayer;

    protected AbstractBook()
    {
        MainCharacter = new(this);
        StoryTranslation = new(this);
    }

    public enum BookType { Classic, LongRunner, MiniSeries, Velamy, ExtraEvent }

    /// <summary>Bought, read on or found: look again.</summary>
    public event Action? OnStateChange;

    public int ID { get; protected set; } = -1;

    public BookType Type { get; protected set; }

    /// <summary>The server keeps a place, energies and a player of its own for it.</summary>
    public bool IsHostBook { get; set; }

    /// <summary>The server of the multi-story app has it.</summary>
    public bool IsAIOBook => (this is Game game ? game.Seasons.FirstOrDefault() : this) is { IsHostBook: true };

    /// <summary>The reader's place in it has come since the start of the app.</summary>
    public bool IsGameConnected { get; set; }

    public int Energy { get; set; } = Unknown;

    public int BonusEnergy { get; set; }

    public MainCharacter MainCharacter { get; }

    public StoryTranslation StoryTranslation { get; }

    public abstract Game BookGame { get; }

    /// <summary>The book whose state on the server pays for reading this one.</summary>
    public virtual AbstractBook HostBook => this;

    /// <summary>The book that keeps the names which the reader types for this one.</summary>
    public AbstractBook BookOfNames => MainCharacter.TargetBook ?? HostBook;

    public virtual bool IsPurchased => _purchased;

    public virtual bool IsPurchasable => !_purchased;

    /// <summary>The heroine's name has to be asked for. It says so once.</summary>
    public virtual bool DoNeedInputTokenFromPlayer
    {
        get
        {
            if (!_doNeedInputTokenFromPlayer || !MainCharacter.IsToBeNamed)
                return false;
            _doNeedInputTokenFromPlayer = false;
            return true;
        }
        set => _doNeedInputTokenFromPlayer = value;
    }

    /// <summary>What pays for the next line.</summary>
    public Energie.EnergySpendingType EnergySpendingType
    {
        get
        {
            var payer = this;
            while (!payer.IsHostBook && payer.HostBook != payer)
                payer = payer.HostBook;
            if (!payer.IsHostBook)
                Log.Error($"Error with HostBook for {payer.DisplayName}", source: GetType().Name);
            return payer switch
            {
                { _purchased: true } => Energie.EnergySpendingType.Premium,
                { Energy: > 0 or Unknown } => Energie.EnergySpendingType.Daily,
                { BonusEnergy: > 0 } => Energie.EnergySpendingType.GameBonus,
                _ when Energie.AiOBonusEnergy > 0 => Energie.EnergySpendingType.AiOBonus,
                _ => Energie.EnergySpendingType.Unknown,
            };
        }
    }

    public override void Reset()
    {
        _purchased = false;
        IsGameConnected = false;
        BonusEnergy = 0;
        Energy = Unknown;
    }

    public void SetAsPaid()
    {
        if (_purchased)
            return;
        _purchased = true;
        InvokeOnStateChange();
    }

    public void InvokeOnStateChange() => OnStateChange?.Invoke();

    public void RegisterToProgression() => Progression.Instance.RegisterBook(this);

    public void SetBookTypeFromJson(Json json)
    {
        string type = json["type"].Text ?? BOOK_TYPE_CLASSIC;
        BookType? known = type switch
        {
            BOOK_TYPE_CLASSIC => BookType.Classic,
            BOOK_TYPE_LONG_RUNNER => BookType.LongRunner,
            BOOK_TYPE_MINI_SERIES => BookType.MiniSeries,
            BOOK_TYPE_VELAMY => BookType.Velamy,
            BOOK_TYPE_EXTRA_EVENT => BookType.ExtraEvent,
            _ => null,
        };
        if (known == null)
            Log.Error($"Unknown book type: '{type}'", source: GetType().Name);
        Type = known ?? Type;
    }

    /// <summary>Takes in what the app itself says about the book.</summary>
    public virtual void SetStaticGraphJson(Json json) { }

    /// <summary>Takes in what the game server says to everybody.</summary>
    public virtual void SetServerGraphJson(Json json) { }

    /// <summary>Takes in how far this reader has come.</summary>
    public virtual void SetConnectProgressionJson(Json json)
    {
        Energy = json["energie"].Int ?? Energy;
        BonusEnergy = json["nrj"].Int ?? json["energie_bonus"].Int ?? BonusEnergy;
    }

    /// <summary>A number that may be missing; what is there but no number counts as 0.</summary>
    protected static int NumberOr(int otherwise, Json value) => value.HasValue ? value.Int ?? 0 : otherwise;

    protected static void Require(Json json, string message)
    {
        if (!json.HasValue)
            throw new ArgumentException(message);
    }
}
