using Corvelle.Engine;

namespace Corvelle;

/// <summary>Anything that has a book number on the game server: a game, a season or a side story.</summary>
internal abstract partial class AbstractBook : AbstractGraphItem
{
    public const string BOOK_TYPE_CLASSIC = "classic";
    public const string BOOK_TYPE_LONG_RUNNER = "long";
    public const string BOOK_TYPE_MINI_SERIES = "miniseries";
    public const string BOOK_TYPE_VELAMY = "vly";
    public const string BOOK_TYPE_EXTRA_EVENT = "xes";

    /// <summary>Energy value until the server has sent one.</summary>
    protected const int Unknown = -1;

    protected bool _purchased;
    private bool _doNeedInputTokenFromPlayer;

    protected AbstractBook()
    {
        MainCharacter = new(this);
        StoryTranslation = new(this);
    }

    public enum BookType { Classic, LongRunner, MiniSeries, Velamy, ExtraEvent }

    /// <summary>Raised when the book was bought, found or read on.</summary>
    public event Action? OnStateChange;

    public int ID { get; protected set; } = -1;

    public BookType Type { get; protected set; }

    /// <summary>Whether the server stores a separate position, energy and player id for this book.</summary>
    public bool IsHostBook { get; set; }

    /// <summary>Whether the book is on the server of the multi-story app.</summary>
    public bool IsAIOBook => (this is Game game ? game.Seasons.FirstOrDefault() : this) is { IsHostBook: true };

    /// <summary>Whether the server has sent the reader's data for this game since the app started. Only set for games.</summary>
    public bool IsGameConnected { get; set; }

    public int Energy { get; set; } = Unknown;

    public int BonusEnergy { get; set; }

    public MainCharacter MainCharacter { get; }

    public StoryTranslation StoryTranslation { get; }

    public abstract Game BookGame { get; }

    /// <summary>The book whose energy on the server is used for reading this one.</summary>
    public virtual AbstractBook HostBook => this;

    /// <summary>The book under which the names that the reader types for this one are stored.</summary>
    public AbstractBook BookOfNames => MainCharacter.TargetBook ?? HostBook;

    public virtual bool IsPurchased => _purchased;

    public virtual bool IsPurchasable => !_purchased;

    /// <summary>Whether the heroine's name has to be asked for. Once it has returned true, it is reset.</summary>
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

    /// <summary>The kind of energy that the next line takes.</summary>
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

    /// <summary>Reads the data that ships with the app.</summary>
    public virtual void SetStaticGraphJson(Json json) { }

    /// <summary>Reads the data from the game server that is the same for all readers.</summary>
    public virtual void SetServerGraphJson(Json json) { }

    /// <summary>Reads the progress of the current reader.</summary>
    public virtual void SetConnectProgressionJson(Json json)
    {
        Energy = json["energie"].Int ?? Energy;
        BonusEnergy = json["nrj"].Int ?? json["energie_bonus"].Int ?? BonusEnergy;
    }

    /// <summary>The number, the default if the value is missing, or 0 if it isn't a number.</summary>
    protected static int NumberOr(int otherwise, Json value) => value.HasValue ? value.Int ?? 0 : otherwise;

    protected static void Require(Json json, string message)
    {
        if (!json.HasValue)
            throw new ArgumentException(message);
    }
}
