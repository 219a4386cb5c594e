/*
 * Builds the whole reading screen: the text panel with name card, avatar and arrow, the frames for
 * answers and input, and the backgrounds behind them. The subframes are created first, because
 * UI_Dialogue takes its references from them, and the tap area comes after it, because it calls
 * its Tap method. The function given to OrientationLayout sets everything that depends on a tall
 * or wide window, including the panel's sprites. In a wide window GrowingPaper then fits the
 * panel's height to the text.
 */
using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class UI_Dialogue
{
    /// <summary>
    /// PaperFoot is the distance from the window's lower edge to the visible panel, not to the
    /// page's rect, which reaches ReadingArt.Foot further down.
    /// </summary>
    internal const float PaperWidth = 1600, PaperFoot = 64, PageWordsTop = 112, PageWordsFoot = 144;

    private const float WordsLeft = 64, WordsTop = 68, WordsFoot = 56;

    /// <summary>Space that the last line of text leaves for the arrow.</summary>
    private const float ArrowRoom = 42;

    public static SceneObject Template()
    {
        var palette = Theme.Palette;
        var label = new Label { Style = Theme.Told, CatchesPointer = false };
        var speaker = UI_DialogueSubframeNameCard.Template(palette);
        var choice = UI_DialogueSubframeChoice.Template(palette);
        var input = UI_DialogueSubframeInput.Template(palette, label);
        var arrow = new Icon { Name = IconName.Play, Size = 36 };
        var next = new NextArrow { _icon = arrow };
        var avatar = new Picture { Color = Color.Clear, CatchesPointer = false };
        var main = new UI_DialogueSubframe
        {
            _label = label,
            _background = new Picture { Shape = SpriteShape.Sliced, UnitsPerPixel = Shapes.UnitsPerPixel, CatchesPointer = false },
            _nextImageComponent = arrow,
            _avatarImageComponent = avatar,
            _avatarTweener = new() { _tweeners = [new TweenUIRedAlpha { _image = avatar, Destination = 1, Duration = Theme.ArriveTime }] },
        };
        var dark = new CanvasGroup { Alpha = 0, CatchesPointer = false };
        var vignette = new TweenUICollection { _tweeners = [new TweenUICanvasGroupAlpha { Duration = 0.5f }] };
        // The light's lower edge is raised by ReadingArt.Foot, so that it surrounds the visible
        // panel and not the empty strip below it.
        var dialogue = new UI_Dialogue
        {
            _speakerUI = speaker.Get<UI_DialogueSubframeNameCard>()!,
            _mainDialogue = main,
            _choiceDialogue = choice.Get<UI_DialogueSubframeChoice>()!,
            _inputUI = input.Get<UI_DialogueSubframeInput>()!,
            _nextUI = next,
            _vignetteCanvasTweener = vignette,
            _secretSceneDetails = new SceneObject("Light")
            {
                Active = false,
                Components = { OuterEffect.Glow(Theme.SecretGlow.WithAlpha(0.55f), Theme.PanelCorner, 90) },
            }.Filling(bottom: ReadingArt.Foot),
        };
        var tap = new SceneObject("Tap") { Components = { new HitArea(), new TapArea(dialogue.Tap) { ReservesSpaceKey = true } } };
        // Far larger than the page, so that a tap beside the panel counts as well.
        tap.Rect.SizeDelta = new(9000, 9000);
        var words = Theme.Text(label, "Words");
        var arrowPlace = new SceneObject("Next")
        {
            Components = { new Canvas { Enabled = false }, next },
            Children = { new SceneObject("Icon") { Components = { arrow } } },
        };
        // The sprite has a shadow margin of 30, so the paper extends by 30 on three sides to bring
        // the panel's edge onto the frame's. Below, an inset of 20 plus the margin of 30 puts the
        // panel's edge at ReadingArt.Foot, which is 50.
        var frame = new SceneObject("Frame")
        {
            Components = { new Canvas { Enabled = false }, new HitTester(), main },
            Children =
            {
                tap,
                new SceneObject("Paper") { Components = { main._background } }
                    .Filling(-ReadingArt.Margin, -ReadingArt.Margin, -ReadingArt.Margin, ReadingArt.ToldInset),
                words, arrowPlace,
            },
        }.Filling();
        // The tween is listed as a component as well as in the collection's array, and the
        // vignette does the same.
        var face = new SceneObject("Avatar") { Components = { avatar, main._avatarTweener, main._avatarTweener._tweeners[0]! } };
        // The least height is 50 + 256 = 306, and 68 + 56 + 50 = 174 is added to the text. A text
        // 100 high would need 274 and gets 306, while one 200 high gets 374. Below is a function
        // because the input's share can change while the page is shown.
        var page = new SceneObject("Page") { Children = { dialogue._secretSceneDetails, frame, speaker, face } }
            .With(new GrowingPaper
            {
                Words = label,
                Least = ReadingArt.Foot + 256,
                Around = WordsTop + WordsFoot + ReadingArt.Foot,
                Below = () => dialogue._inputUI.RoomOnPaper,
            });
        var ground = new Picture
        {
            Sprite = ReadingArt.Paper(palette, isSaid: false, isPage: true),
            Shape = SpriteShape.Sliced,
            UnitsPerPixel = Shapes.UnitsPerPixel,
            CatchesPointer = false,
        };
        var foot = new SceneObject("Dark") { Components = { new Shade { From = FillSide.Bottom } } };
        ReadingPlace.StandOnFoot(foot.Rect, 9000, 960, 0);
        var underPage = new SceneObject("Ground") { Components = { ground } };
        // The sprites differ between the layouts, as the tall panel has square corners, so both
        // kinds of panel are assigned again on each call.
        page.Components.Add(new OrientationLayout(isTall =>
        {
            foreach (bool isSaid in new[] { false, true })
            {
                var (paper, secret) = (ReadingArt.Paper(palette, isSaid, isTall), ReadingArt.SecretPaper(isSaid, isTall));
                if (isSaid)
                    (main._spriteBackgroundDefaultDialogue, main._spriteBackgroundSecretSceneDialogue) = (paper, secret);
                else
                    (main._spriteBackgroundDefaultCaption, main._spriteBackgroundSecretSceneCaption) = (paper, secret);
            }
            if (!ConfigSettings.Settings.aioBuild)                  // one look for all lines
            {
                main._background.Sprite = main._spriteBackgroundDefaultCaption;
                main._background.Rect.SetBottom(ReadingArt.ToldInset);
            }
            // In a tall window the anchors stretch the page, and a height written by GrowingPaper
            // would work against them.
            page.Get<GrowingPaper>()!.Enabled = !isTall;
            // The style is replaced as a whole, so font and colour are carried over from the
            // label; otherwise a change of layout would reset what was set since. Only the wide
            // layout keeps room for the arrow in the last line, as the tall one has a deep margin
            // below the text.
            label.Style = (isTall ? Theme.SaidTall : Theme.Said) with { Font = label.Font, Color = label.Color, EndRoom = isTall ? 0 : ArrowRoom };
            if (isTall)
            {
                // The page stretches from the window's foot up to ReadingPlace.Page. Its bottom of
                // -50 moves the empty strip out of the window, and the words add the same 50 to
                // their margin to make up for it.
                page.Rect.AnchorMin = default;
                page.Rect.AnchorMax = new(1, ReadingPlace.Page);
                (page.Rect.Left, page.Rect.Right, page.Rect.Top, page.Rect.Bottom) = (0, 0, 0, -ReadingArt.Foot);
                words.Filling(72, 72, PageWordsTop, ReadingArt.Foot + PageWordsFoot);
            }
            else
            {
                // The rect starts at 64 - 50 = 14, which puts the visible panel 64 above the
                // window's edge.
                ReadingPlace.StandOnFoot(page.Rect, PaperWidth, ReadingArt.Foot + 256, PaperFoot - ReadingArt.Foot);
                // The words need no lower margin here, since GrowingPaper already counts it in the
                // page's height.
                words.Filling(WordsLeft, WordsLeft, WordsTop, 0);
            }
            arrowPlace.Rect.Anchor = new(1, 0);
            // Both heights are measured from the visible panel's edge, so ReadingArt.Foot is
            // added: 110 in a wide window and 158 in a tall one.
            arrowPlace.Rect.AnchoredPosition = new(isTall ? -90 : -64, ReadingArt.Foot + (isTall ? 108 : 60));
            float name = isTall ? 104 : 88, inset = isTall ? 68 : 0;
            speaker.At(name, -36, 0, 72);
            dialogue._speakerUI._inset = inset;
            // In a tall window the avatar starts at 104 - 100 + 68 = 72, in line with the words.
            // In a wide one it starts at -12 and sticks out of the panel.
            face.At(name - 100 + inset, -44, 88, 88);
            (underPage.Active, foot.Active) = (isTall, !isTall);
            (underPage.Rect.AnchorMin, underPage.Rect.AnchorMax) = (default, new(1, ReadingPlace.Page));
            // Extends the ground by the sprite's shadow margin, so that the panel's upper edge,
            // not its shadow, lies at ReadingPlace.Page.
            underPage.Rect.Left = underPage.Rect.Right = underPage.Rect.Top = underPage.Rect.Bottom = -ReadingArt.Margin;
            // A frame that is on screen may still use the previous layout's sprites, so it has to
            // be updated after the fields have changed.
            if (main.IsShown)
                main.UpdateUI();
        }));
        // The vignette shares its object with the canvas group, whose alpha of 0 keeps the tint
        // invisible until the tween raises it.
        return new SceneObject(nameof(UI_Dialogue))
        {
            Components = { dialogue },
            Children =
            {
                new SceneObject("Vignette") { Components = { dark, vignette, vignette._tweeners[0]!, new SecretVignette() } }.Filling(),
                foot, underPage, page, choice, input,
            },
        }.Filling();
    }
}
