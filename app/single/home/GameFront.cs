/*
 * Builds the front of the home screen from layers: the changing places, a shade, the heroine, and
 * the name with the buttons and the music. Template creates the objects once, and its local
 * function Place arranges them for portrait or landscape through OrientationLayout. The pictures
 * start later, in OnFirstFrame.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The main part of the home screen in the single-story app: changing places, the heroine in front of them, the game's name and buttons.</summary>
internal sealed class GameFront : VantorComponent
{
    /// <summary>
    /// FigureRatio is width by height, about 0.64, so a heroine 1080 units high is about 694 wide.
    /// </summary>
    private const float NameWidth = 860, MusicWidth = 400, FigureRatio = 900f / 1400, Fade = 0.5f;

    private readonly BannerWidget _places = new() { _fadeTime = Fade };
    private readonly Picture _figure = new() { CatchesPointer = false };

    public static SceneObject Template(SceneObject buttons, SceneObject music)
    {
        var front = new GameFront();
        var figure = new SceneObject("Figure") { Components = { front._figure, new AspectFitter { Ratio = FigureRatio, Leads = LeadingSide.Height } } };
        var name = Theme.Text("", Theme.GameName, "Name").Sized(width: NameWidth).With(new GetEpisodeName());
        var text = Theme.Column("Text", Theme.CardGap, name, buttons).Arranged(alignment: new(0));
        var corner = new SceneObject("Corner") { Components = { new Shade { Deepest = 0.6f } } }.Filling();
        // Sets each value that depends on the orientation in both cases, so that nothing of the
        // previous orientation remains after a turn.
        void Place(bool isTall)
        {
            corner.Active = !isTall;
            float side = isTall ? Theme.MarginTall : Theme.Margin;
            text.Filling(side, side + MusicWidth, 0, side);
            music.Filling(side, side, 0, side);
            // The heroine is as high as the window, and placed a little lower; in portrait she is smaller.
            figure.Rect.AnchorMin = isTall ? new(0.5f, -0.02f) : new(1, -0.12f);
            // The distance between the anchors is her share of the height: 0.88 + 0.12 = 1 in
            // landscape, and 0.8 + 0.02 = 0.82 in portrait.
            figure.Rect.AnchorMax = isTall ? new(0.5f, 0.8f) : new(1, 0.88f);
            figure.Rect.Pivot = isTall ? new(0.5f) : new(1, 0.5f);
            (figure.Rect.SizeDelta, figure.Rect.AnchoredPosition) = (default, new(isTall ? 60 : -29, 0));
        }
        return new SceneObject(nameof(GameFront))
        {
            Components = { front, new OrientationLayout(Place) },
            Children =
            {
                BannerWidget.Template(front._places).Filling(), corner, figure,
                new SceneObject("Shade") { Components = { new Shade { From = FillSide.Bottom } } }.Filling(), text, music,
            },
        }.Filling();
    }

    protected override void OnFirstFrame()
    {
        // The banner's template leaves it inactive, and its pictures change only while it is
        // shown.
        _places.Show();
        _figure.Expect(show =>
            Artwork.Load(AssetsFilesService.Instance.GetAssetFilePathFormat("game_figure", ConfigSettings.Settings.appName.ToLowerInvariant()), show));
    }
}
