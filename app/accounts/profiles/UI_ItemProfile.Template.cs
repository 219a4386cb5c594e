/*
 * Builds the objects of a save's row and switches its look between the current save and the
 * others. The constructor creates the labels, lines and buttons, and Build arranges them with
 * their backgrounds and attaches the component to the finished row. Afterwards ManualUpdate shows,
 * hides and fills these same objects: it calls ShowState for the look of the current save, and
 * ShowGames calls Cover for each game that has no cover yet.
 */
using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class UI_ItemProfile
{
    private const float Width = 996, AvatarSize = 168, CoverWidth = 184, CoverHeight = 244;

    internal readonly Label _profileNameLabel = new() { Style = Theme.SectionTitle };
    internal readonly Label _idLabel = new() { Style = Theme.Small with { AutoSize = true, MaxSize = 25, MinSize = 18, MaxLines = 2, LineSpacing = 30 } };
    internal readonly Label _deviceSaveLabel = new() { Style = Theme.Note };
    internal readonly Label _facebookSaveLabel = new() { Style = Theme.Note };
    internal readonly SceneObject _noSaveObject, _deviceSaveObject, _facebookSaveObject, _signInFacebookButton, _deleteButton, _connectedGames;

    /// <summary>
    /// Starts transparent, so that the account icon beneath it in the portrait is seen as long as
    /// there is no picture.
    /// </summary>
    private readonly Picture _avatar = new() { CatchesPointer = false, Color = Color.White.WithAlpha(0) };
    private readonly Picture _ground = Theme.Background(Theme.CardCorner, Theme.Palette.Paper);
    private readonly Picture _idGround = Theme.Background(Theme.ChipCorner, Theme.Palette.Key);
    private readonly SceneObject _edge = LitEdge();
    private readonly CopySign _copy = new();
    /// <summary>
    /// The card button covers the whole row, the id button only the id inside it. ShowState never
    /// makes both interactable at once.
    /// </summary>
    private readonly Button _card, _id;

    /// <summary>
    /// The buttons need click methods of this instance, which field initializers can't refer to, so
    /// these parts are created here.
    /// </summary>
    private UI_ItemProfile()
    {
        _noSaveObject = Theme.Text("", Theme.Body with { Color = Theme.SecondaryTextColor }).Localized("EXPLI_CONNECTION");
        _deviceSaveObject = Line(IconName.Device, _deviceSaveLabel);
        _facebookSaveObject = Line(IconName.Account, _facebookSaveLabel);
        _signInFacebookButton = ConnectFacebookButton.Template(isLinker: true);
        _deleteButton = Theme.IconButton("Delete", IconName.Bin, UI_ClickOnDeleteButton, size: Theme.SmallHeight);
        _connectedGames = Theme.Row("Games", Theme.SmallGap).Arranged(flow: Flow.Wrap);
        _card = new Button { Clicked = UI_ClickOnContainer };
        _id = new Button { Clicked = UI_ClickOnID };
    }

    public static SceneObject Template() => new UI_ItemProfile().Build();

    private static SceneObject Line(IconName icon, Label words) =>
        Theme.Row($"KeptBy{icon}", Theme.SmallGap, Theme.Image(icon, 32, Theme.SecondaryTextColor).Sized(40), Theme.Text(words));

    /// <summary>
    /// As tall as the portrait and lowered by the same gap that pads the content, so that the bar
    /// stands level with the portrait.
    /// </summary>
    private static SceneObject LitEdge()
    {
        return new SceneObject("Edge") { Components = { OuterEffect.Glow(Theme.Palette.Accent, 3, 24), Theme.Background(3, Theme.Palette.Accent) } }
            .FromPoint(new(0, 1), new(6, AvatarSize), new(0, -Theme.GroupGap));
    }

    private static SceneObject Cover(Game game)
    {
        var picture = new Picture();
        var cover = Theme.Framed(game.MachineName, picture, Theme.ChipCorner).Sized(CoverWidth, CoverHeight);
        picture.Owner.Components.Add(new CropToFit(picture));
        // Only the thumbnail of season 1 is used. For a game without that season nothing is
        // requested, and the cover is just its frame.
        picture.Expect(show => game.GetSeasonBySeasonIndex(1)?.GetAsyncThumbnailSprite(AIOSectionsLinkerAsset.LayoutStyle.VerticalList, show));
        return cover;
    }

    /// <summary>
    /// Three cases: in the current save's row the id can be clicked and the card can't; in another
    /// save's row it is the reverse; in the row without a save neither can be clicked.
    /// </summary>
    private void ShowState(bool isActive)
    {
        _ground.Color = isActive ? Theme.Palette.Lift : Theme.Palette.Paper;
        _edge.Active = isActive;
        _card.Interactable = !isActive && Profile != null;
        _id.Interactable = _idGround.Enabled = _copy.Owner.Active = isActive;
        // The padding belongs to the background of the id. Without that background it is 0, so
        // that the text isn't indented for no visible reason.
        _idLabel.Owner.Parent!.Arranged(padding: new(isActive ? Theme.SmallGap : 0, 0));
    }

    private SceneObject Build()
    {
        // The corner radius is half the side, 168 / 2 = 84, which makes the square a circle. The
        // picture comes after the icon and so covers it.
        var portrait = new SceneObject("Portrait")
        {
            Components = { Theme.Background(AvatarSize / 2, Theme.Palette.Key) },
            Children = { Theme.Image(IconName.Account, 96, Theme.Palette.Accent).Filling(), new SceneObject("Picture") { Components = { _avatar } }.Filling() },
        }.Sized(AvatarSize, AvatarSize);
        var idRing = OuterEffect.Ring(Theme.ChipCorner);
        var idLight = Theme.Background(Theme.ChipCorner, Color.Clear);
        var id = Theme.Row("ID", Theme.TinyGap, Theme.Text(_idLabel), _copy.Build());
        id.With(
            new LayoutElement { MinHeight = Theme.SmallHeight }, new HitArea(), _idGround, idLight, idRing,
            new RowLight(_id) { Light = idLight, Ring = idRing }, _id);
        // A long id is displayed smaller before it is cut off.
        id.Arranged(widths: ChildSize.Fit);
        // The label may become narrower than its text but takes no spare width, so the background
        // ends where the id ends.
        _idLabel.Owner.Components.Add(new LayoutElement { FlexibleWidth = 0, MinWidth = 0 });
        // Takes the width that the portrait and the delete button leave free.
        var words = Theme.Column("Words", Theme.TinyGap, Theme.Text(_profileNameLabel, "Name"), id).With(new LayoutElement { FlexibleWidth = 1, MinWidth = 0 });
        var head = Theme.Row("Head", Theme.CardGap, portrait, words, _deleteButton).Arranged(widths: ChildSize.Fit, alignment: new(0, 1));
        var content = Theme.Column("Content", Theme.CardGap,
                head, _noSaveObject, _deviceSaveObject, _facebookSaveObject, _signInFacebookButton, _connectedGames)
            .Arranged(padding: new(Theme.GroupGap));
        var (ring, light) = (OuterEffect.Ring(Theme.CardCorner), Theme.Background(Theme.CardCorner, Color.Clear));
        // These backgrounds are only for show; the pointer is left to the hit areas of the card
        // and the id.
        light.CatchesPointer = _idGround.CatchesPointer = idLight.CatchesPointer = _ground.CatchesPointer = false;
        // The edge is in a container of height 0, so that it takes up no space in the column.
        var place = new SceneObject("Edges") { Components = { new LayoutElement { PreferredHeight = 0 } }, Children = { _edge } };
        // The component sits on the outermost object, so Destroy, which destroys its owner,
        // removes the whole row.
        return Theme.Column("Save", 0, place, content)
            .With(
                new LayoutElement { PreferredWidth = Width, FlexibleWidth = 0, MinWidth = 0 },
                new HitArea(), _ground, light, ring, new RowLight(_card) { Light = light, Ring = ring }, _card, this);
    }
}
