using Corvelle.Engine;

namespace Corvelle;

/// <summary>The heroine of a book: her name, her picture, and the book whose typed names the texts use.</summary>
internal sealed class MainCharacter(AbstractBook bookHolder) : IEquatable<MainCharacter>
{
    /// <summary>Placeholder for the name that the reader gives her.</summary>
    public const string DEFAULT_NAME = "$firstname";

    private const int None = -1;

    private string _name = DEFAULT_NAME;
    private string? _avatarOverrideFilePath;

    public string Name => Borrowed().Last()._name;

    /// <summary>Id of the book from which the heroine is borrowed; below 1 if there is none.</summary>
    public int BookIdTokensLink { get; private set; } = None;

    /// <summary>Whether the reader types her name in this very book.</summary>
    public bool UserCanModifyToken => LinkedBook == null && _name == DEFAULT_NAME;

    /// <summary>Whether to ask for her name: always if it is typed in this book, otherwise if it is missing in the book from which she is borrowed.</summary>
    public bool IsToBeNamed => UserCanModifyToken || Name == DEFAULT_NAME
        && SavesManager.Instance.GetCurrentActiveProfile() is { } profile && profile.GetToken(TargetBook, VantorPrefs.PLAYER_FIRSTNAME) == "";

    /// <summary>The book whose typed names the texts use; null for a heroine with a fixed name in a game without seasons.</summary>
    public AbstractBook? TargetBook
    {
        get
        {
            if (LinkedBook is { } linked)
                return linked;
            return BookIdTokensLink < 1 && UserCanModifyToken ? bookHolder.HostBook : bookHolder.BookGame.Seasons.FirstOrDefault()?.HostBook;
        }
    }

    /// <summary>Incomplete until the map of asset paths is loaded.</summary>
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

    // By reference, as the members that Equals compares can change while an instance is a key.
    public override int GetHashCode() => System.Runtime.CompilerServices.RuntimeHelpers.GetHashCode(this);

    /// <summary>This heroine, then the one from which she is borrowed, and so on. Circular references end the list.</summary>
    private List<MainCharacter> Borrowed()
    {
        var seen = new List<MainCharacter>();
        for (var next = this; next is not null && !seen.Exists(known => ReferenceEquals(known, next)); next = next.LinkedBook?.MainCharacter)
            seen.Add(next);
        return seen;
    }
}
