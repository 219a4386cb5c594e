using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class UI_ItemProfile
{
    private const float Width = 996, AvatarSize = 168, CoverWidth = 184, CoverHeight = 244;

    internal readonly Label _profileNameLabel = new() { Style = Look.SectionTitle };
    internal readonly Label _idLabel = new() { Style = Look.Small with { AutoSize = true, MaxSize = 25, MinSize = 18, MaxLines = 2, LineSpacing = 30 } };
    internal readonly Label _deviceSaveLabel = new() { Style = Look.Note };
    internal readonly Label _facebookSaveLabel = new() { Style = Look.Note };
    internal readonly SceneObject _noSaveObject, _deviceSaveObject, _facebookSaveObject, _signInFacebookButton, _deleteButton, _connectedGames;

    private readonly Picture _avatar = new() { CatchesPointer = false, Color = Color.White.WithAlpha(0) };
    private readonly Picture _ground = Look.Ground(Look.CardCorner, Look.Here.Paper);
    private readonly Picture _idGround = Look.Ground(Look.ChipCorner, Look.Here.Key);
    private readonly SceneObject _edge = LitEdge();
    private readonly CopySign _copy = new();
    private readonly Button _card, _id;

    private UI_ItemProfile()
    {
        _noSaveObject = Look.Text("", Look.Body with { Color = Look.Soft }).Saying("EXPLI_CONNECTION");
        _deviceSaveObject = Line(IconName.Device, _deviceSaveLabel);
        _facebookSaveObject = Line(IconName.Account, _facebookSaveLabel);
        _signInFacebookButton = ConnectFacebookButton.Template(isLinker: true);
        _deleteButton = Look.IconButton("Delete", IconName.Bin, UI_ClickOnDeleteButton, size: Look.SmallHeight);
        _connectedGames = Look.Row("Games", Look.Tight).Arranged(flow: Flow.Wrap);
        _card = new Button { Clicked = UI_ClickOnContainer };
        _id = new Button { Clicked = UI_ClickOnID };
    }

    public static SceneObject Template() => new UI_ItemProfile().Build();

    private static SceneObject Line(IconName icon, Label words) => Look.Row($"KeptBy{icon}", Look.Tight, Look.Image(icon, 32, Look.Soft).Sized(40), Look.Words(words));

    private static SceneObject LitEdge()
    {
        return new SceneObject("Edge") { Components = { Surround.Glow(Look.Here.Accent, 3, 24), Look.Ground(3, Look.Here.Accent) } }
            .FromPoint(new(0, 1), new(6, AvatarSize), new(0, -Look.Groups));
    }

    private static SceneObject Cover(Game game)
    {
        var picture = new Picture();
        var cover = Look.Framed(game.MachineName, picture, Look.ChipCorner).Sized(CoverWidth, CoverHeight);
        picture.Owner.Components.Add(new CropToFit(picture));
        picture.Expect(show => game.GetSeasonBySeasonIndex(1)?.GetAsyncThumbnailSprite(AIOSectionsLinkerAsset.LayoutStyle.VerticalList, show));
        return cover;
    }

    private void ShowState(bool isActive)
    {
        _ground.Color = isActive ? Look.Here.Lift : Look.Here.Paper;
        _edge.Active = isActive;
        _card.Interactable = !isActive && Profile != null;
        _id.Interactable = _idGround.Enabled = _copy.Owner.Active = isActive;
        _idLabel.Owner.Parent!.Arranged(padding: new(isActive ? Look.Tight : 0, 0));
    }

    private SceneObject Build()
    {
        var portrait = new SceneObject("Portrait")
        {
            Components = { Look.Ground(AvatarSize / 2, Look.Here.Key) },
            Children = { Look.Image(IconName.Account, 96, Look.Here.Accent).Filling(), new SceneObject("Picture") { Components = { _avatar } }.Filling() },
        }.Sized(AvatarSize, AvatarSize);
        var (idRing, idLight, id) = (Surround.Ring(Look.ChipCorner), Look.Ground(Look.ChipCorner, Color.Clear), Look.Row("ID", Look.Hair, Look.Words(_idLabel), _copy.Build()));
        id.With(new LayoutElement { MinHeight = Look.SmallHeight }, new HitArea(), _idGround, idLight, idRing, new RowLight(_id) { Light = idLight, Ring = idRing }, _id);
        // A long one gets smaller before it is cut.
        id.Arranged(widths: ChildSize.Fit);
        _idLabel.Owner.Components.Add(new LayoutElement { FlexibleWidth = 0, MinWidth = 0 });
        var words = Look.Column("Words", Look.Hair, Look.Words(_profileNameLabel, "Name"), id).With(new LayoutElement { FlexibleWidth = 1, MinWidth = 0 });
        var head = Look.Row("Head", Look.Between, portrait, words, _deleteButton).Arranged(widths: ChildSize.Fit, alignment: new(0, 1));
        var content = Look.Column("Content", Look.Between, head, _noSaveObject, _deviceSaveObject, _facebookSaveObject, _signInFacebookButton, _connectedGames)
            .Arranged(padding: new(Look.Groups));
        var (ring, light) = (Surround.Ring(Look.CardCorner), Look.Ground(Look.CardCorner, Color.Clear));
        light.CatchesPointer = _idGround.CatchesPointer = idLight.CatchesPointer = _ground.CatchesPointer = false;
        // The edge has a place of its own, so the column stands beside it.
        var place = new SceneObject("Edges") { Components = { new LayoutElement { PreferredHeight = 0 } }, Children = { _edge } };
        return Look.Column("Save", 0, place, content)
            .With(new LayoutElement { PreferredWidth = Width, FlexibleWidth = 0, MinWidth = 0 }, new HitArea(), _ground, light, ring, new RowLight(_card) { Light = light, Ring = ring }, _card, this);
    }
}
