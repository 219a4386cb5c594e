/*
 * Shows a picture with a countdown in place of a real ad, and reports to its opener through two
 * callbacks. The countdown starts with the first frame; OnFrame updates the bar and the text until
 * EndFilm unlocks the close button and calls _whenWatched. Dismiss closes the panel and calls
 * _whenClosed, whether or not the time was up.
 */
using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A test ad that covers the window for a few seconds. Closing it earlier earns no reward.</summary>
internal sealed class AdPanel : DesktopPanel, ISingleton<AdPanel>
{
    private const float Duration = 5;

    private readonly Chrono _chrono = new();
    private readonly ProgressBar _line = new();
    private readonly Label _timeLeft = new() { Style = Theme.Body };
    private readonly Picture _picture = new() { CatchesPointer = false };
    private readonly Shade _shade = new() { Deepest = 1 };
    private readonly SceneObject _film;
    private readonly LayoutGroup _room = new();
    private Button _close = null!;
    private Action _whenWatched = null!;
    private Action _whenClosed = null!;

    private AdPanel()
    {
        // The film's picture is optional: without the file, _picture simply has no sprite.
        if (Resources.Instance.FileOf("ads/film", ResourceKind.Picture) is { } file)
            _picture.Sprite = new(Texture.Load(file));
        _film = new SceneObject("Film")
        {
            Components = { _picture, new CropToFit(_picture) },
            Children = { new SceneObject("Shade") { Components = { _shade } }.Filling() },
        }.Filling();
    }

    /// <param name="whenWatched">Called when the time is up.</param>
    public static void Open(string unitId, bool isPersonalised, Action whenWatched, Action whenClosed)
    {
        var ad = new AdPanel { _whenWatched = whenWatched, _whenClosed = whenClosed };
        // Bound to Dismiss and not to Close, since Close alone wouldn't call _whenClosed.
        var close = Theme.Button("Close", ad.Dismiss).Localized("CLOSE").Sized(width: 280);
        ad._close = close.Get<Button>()!;
        // Locks only the button until EndFilm. Escape reaches Dismiss through DesktopPanel.OnFrame
        // even before that, and then _whenWatched hasn't been called.
        ad._close.Interactable = false;
        var room = new SceneObject("Room") { Components = { ad._room }, Children = { ad.Words(unitId, isPersonalised, close) } }.Filling();
        ad.Open(Cover.Build(ad, ZOrder.Device, Theme.Palette.Background, isOpen: false, ad._film, room), close);
    }

    protected override void Dismiss()
    {
        Close();
        _whenClosed();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // Resized reports only later changes, so the first layout has to be made here.
        Place();
        Host.Current.Resized += Place;
        // Without this, the host would keep the destroyed panel in memory and go on calling Place
        // on it.
        WhenDestroyed(() => Host.Current.Resized -= Place);
    }

    protected override void OnFirstFrame()
    {
        // The callback is set before the clock starts, so that the end can't be missed.
        _chrono.SetCallback(disableAfterEnd: true, EndFilm);
        _chrono.SetSec(Duration);
        _chrono.Go();
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        // From here on the bar belongs to EndFilm, which has set it to full.
        if (_chrono.IsEnded)
            return;
        // With 2 of 5 seconds left, the bar stands at 1 - 2 / 5 = 0.6. The text rounds up, so 1.2
        // seconds read as 2, and 0 doesn't appear while time is left.
        _line.Value = 1 - (float)_chrono.Remaining / Duration;
        _timeLeft.Text = i18n.Translate("AD_TIME_LEFT").Replace("{X}", Math.Ceiling(_chrono.Remaining).ToString(CultureInfo.CurrentCulture));
    }

    private void EndFilm()
    {
        _line.Value = 1;
        _close.Interactable = true;
        _whenWatched();
    }

    private SceneObject Words(string unitId, bool isPersonalised, SceneObject close)
    {
        string person = i18n.Translate(isPersonalised ? "AD_PERSONALISED" : "AD_NOT_PERSONALISED");
        var countdown = new SceneObject("Countdown") { Components = { new LayoutGroup(), _chrono }, Children = { Theme.Text(_timeLeft, "TimeLeft") } };
        return Theme.Column("Words", Theme.GroupGap,
            Theme.Column("Title", Theme.TinyGap, Theme.Text("", Theme.PageTitle).Localized("AD_TITLE"), Theme.Text($"{unitId} · {person}", Theme.Note, "Unit")),
            new SceneObject("Line") { Components = { _line } }.Sized(height: 10),
            Theme.Row("Buttons", Theme.CardGap, close, countdown)).Sized(width: 720);
    }

    /// <summary>Places the film beside the text or, in a portrait window, above it.</summary>
    private void Place()
    {
        var window = Host.Current.ScreenSize;
        // A square window counts as landscape. In 720 × 1280 the film starts at 40 % of the height
        // and fills the upper 60 %; in 1280 × 720 it starts at 45 % of the width. The shade begins
        // on the side that faces the text.
        bool isTall = window.Y > window.X;
        _film.Rect.AnchorMin = isTall ? new(0, 0.4f) : new(0.45f, 0);
        _shade.From = isTall ? FillSide.Bottom : FillSide.Left;
        _room.Padding = isTall ? new(Theme.MarginTall, 300) : new(Theme.Margin, 0);
        _room.Alignment = new(0, isTall ? 0 : 0.5f);
    }
}
