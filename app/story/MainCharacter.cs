using Corvelle.Engine;

namespace Corvelle;

/// <summary>The heroine of a book: what she is called, her picture, and the book whose typed names its texts use.</summary>
internal sealed class MainCharacter(AbstractBook bookHolder) : IEquatable<MainCharacter>
{
    /// <summary>Stands for the name that the reader gives her.</summary>
    public const string DEFAULT_NAME = "$firstname";

    private const int None = -1;

    private string _name = DEFAULT_NAME;
    private string? _avatarOverrideFilePath;

    public string Name => Borrowed().Last()._name;

    /// <summary>The book whose heroine she is, too; below 1 when there is none.</summary>
    public int BookIdTokensLink { get; private set; } = None;

    /// <summary>The reader names her here, and nowhere else.</summary>
    public bool UserCanModifyToken => LinkedBook == null && _name == DEFAULT_NAME;

    /// <summary>She has no name yet, here or where she is borrowed from: who begins with a later story is asked there.</summary>
    public bool IsToBeNamed => UserCanModifyToken || Name == DEFAULT_NAME
        && SavesManager.Instance.GetCurrentActiveProfile() is { } profile && profile.GetToken(TargetBook, VantorPrefs.PLAYER_FIRSTNAME) == "";

    /// <summary>The book whose typed names the texts use. None for a fixed heroine in a game without seasons.</summary>
    public AbstractBook? TargetBook
    {
        get
        {
            if (LinkedBook is { } linked)
                return linked;
            return BookIdTokensLink < 1 && UserCanModifyToken ? bookHolder.HostBook : bookHolder.BookGame.Seasons.FirstOrDefault()?.HostBook;
        }
    }

    /// <summary>None while the map of pictures isn't there.</summary>
    public string? AvatarSpritePath
    {
        get
        {
            var shown = Borrowed().FirstOrDefault(character => !string.IsNullOrEmpty(character._avatarOverrideFilePath)) ?? Borrowed().Last();
            return AssetsFilesService.Instance.GetAssetFilePathFormat("avatar_folder")
                + (string.IsNullOrEmpty(shown._avatarOverrideFilePath) ? shown.DefaultAvatar : shown._avatarOverrideFilePath);
        }
    }

    private AbstractBook? LinkedBook => BookIdTokensLink > 0 ? Progression.Instance.GetBook(BookIdTokensLink) : null;

    private string? DefaultAvatar
    {
        get
        {
            var game = bookHolder.BookGame;
            var (name, person) = _name == DEFAULT_NAME ? (game.MachineName, "first") : (_name, "third");
            return AssetsFilesService.Instance.GetAssetFilePathFormat("avatar_filename", game.Universe.MachineName, name.ToLowerInvariant(), person);
        }
    }

    public static bool operator ==(MainCharacter? a, MainCharacter? b) => a?.Equals(b) ?? b is null;

    public static bool operator !=(MainCharacter? a, MainCharacter? b) => !(a == b);

    public void DeserializeJSON(Json json)
    {
        if (!json.HasValue)
            return;
        _name = json["mc"].Text ?? DEFAULT_NAME;
        _avatarOverrideFilePath = json["avatar"].Text;
        BookIdTokensLink = json["tokensBookId"].Int ?? None;
    }

    public bool Equals(MainCharacter? other) => ReferenceEquals(this, other)
        || other is not null && Name == other.Name && UserCanModifyToken == other.UserCanModifyToken
        && AvatarSpritePath == other.AvatarSpritePath && TargetBook == other.TargetBook;

    public override bool Equals(object? obj) => Equals(obj as MainCharacter);

    // What makes two of them equal can change while they are kept.
    public override int GetHashCode() => System.Runtime.CompilerServices.RuntimeHelpers.GetHashCode(this);

    /// <summary>This one, then whom she is borrowed from, and so on; a ring ends where it began.</summary>
    private List<MainCharacter> Borrowed()
    {
        var seen = new List<MainCharacter>();
        for (var next = this; next is not null && !seen.Exists(known => ReferenceEquals(known, next)); next = next.LinkedBook?.MainCharacter)
            seen.Add(next);
        return seen;
    }
}
