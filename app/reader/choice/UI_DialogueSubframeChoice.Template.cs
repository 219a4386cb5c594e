/*
 * Builds the scene tree of the two-answer frame and ties it to the component that runs it.
 * Template makes two Answer parts first, because the component's fields, its arrays and the click
 * handlers must point at the same labels, buttons and pictures that Build puts into the tree. The
 * local function Place then sets positions and text sizes for a tall or a wide window, and
 * OrientationLayout is given it to call. The frame's canvas starts disabled.
 */
using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class UI_DialogueSubframeChoice
{
    public static SceneObject Template(Palette palette)
    {
        var timer = DialogueChoiceTimerBar.Template(palette);
        var (first, second) = (new Answer(palette), new Answer(palette));
        // In each array, index 0 belongs to the first answer and index 1 to the second. The
        // pressed sprite for normal scenes is not set here, because LoadSprites fetches it later.
        var choice = new UI_DialogueSubframeChoice
        {
            _label1 = first.Label,
            _button1 = first.Button,
            _label2 = second.Label,
            _button2 = second.Button,
            _jewel = new Picture { Color = Color.White.WithAlpha(0), CatchesPointer = false },
            _jewelBorder = new Picture { Color = Color.White.WithAlpha(0), CatchesPointer = false },
            _timerBarWidget = timer.Get<DialogueChoiceTimerBar>()!,
            _imagesChoice = [first.Ground, second.Ground],
            _imagesChoicePressed = [first.Pressed, second.Pressed],
            _labels = [first.Label, second.Label],
            _spriteBackgroundDefaultChoice = ReadingArt.Answer(palette),
            _spriteBackgroundSecretSceneChoice = ReadingArt.SecretAnswer(),
            _spriteBackgroundSecretSceneChoicePressed = ReadingArt.SecretLight(),
        };
        // Build places the answer's own button, label and pictures in the tree, so call it once
        // for each Answer.
        var (answer1, answer2) = (first.Build("Answer1"), second.Build("Answer2"));
        // The handlers are methods of the component, and the component needs the buttons, so they
        // can only be attached after both exist.
        first.Button.Clicked = choice.UI_ClickOnChoice1;
        second.Button.Clicked = choice.UI_ClickOnChoice2;
        // The stone fills the object that carries the border, so Place only has to size this one
        // object.
        var jewel = new SceneObject("Jewel")
        {
            Components = { choice._jewelBorder },
            Children = { new SceneObject("Stone") { Components = { choice._jewel } }.Filling() },
        };
        // Both branches set the same rects and text sizes, so that the layout can change in either
        // direction without leftovers from the other one.
        void Place(bool isTall)
        {
            float room = isTall ? Theme.GroupGap + Theme.TinyGap : Theme.SmallGap;          // the jewel overlaps stacked answers, but not their text
            foreach (var label in choice._labels)
            {
                (label.MaxSize, label.LineSpacing) = isTall ? (56, 64) : (46, 56);
                label.Rect.Fill(Theme.SectionGap, Theme.SectionGap, room, room);
            }
            if (isTall)
            {
                // The answers are stacked here: the first spans 302 to 502 and the second 526 to
                // 726. The jewel spans 458 to 570, so its centre, 514, is the middle of the gap.
                ReadingPlace.HangFromPage(timer.Rect, 72, 170, 60);
                ReadingPlace.HangFromPage(answer1.Rect, 72, 302, 200);
                ReadingPlace.HangFromPage(answer2.Rect, 72, 526, 200);
                ReadingPlace.HangFromPage(jewel.Rect, 0, 458, 112);
                // This must come after HangFromPage, as it replaces the anchors with a single
                // point: the middle of the page's upper edge.
                jewel.Rect.AnchorMin = jewel.Rect.AnchorMax = new(0.5f, ReadingPlace.Page);
            }
            else
            {
                // The answers stand side by side here. With a width of 780 and centres at -410 and
                // 410 they cover -800 to -20 and 20 to 800, which is the timer's width of 1600
                // with a gap of 40.
                ReadingPlace.StandOnFoot(timer.Rect, 1600, 60, 298);
                ReadingPlace.StandOnFoot(answer1.Rect, 780, 152, 112);
                ReadingPlace.StandOnFoot(answer2.Rect, 780, 152, 112);
                (answer1.Rect.AnchoredPosition, answer2.Rect.AnchoredPosition) = (new(-410, 112), new(410, 112));
                // The jewel spans 132 to 244 and the answers 112 to 264, so both are centred at
                // 188.
                ReadingPlace.StandOnFoot(jewel.Rect, 112, 112, 132);
            }
            // With a point as anchor, SizeDelta is the real size, so the jewel stays square in
            // both layouts.
            jewel.Rect.SizeDelta = new(112, 112);
        }
        return new SceneObject(nameof(UI_DialogueSubframeChoice))
        {
            Components = { new Canvas { Enabled = false }, new HitTester(), choice, new OrientationLayout(Place) },
            Children = { timer, answer1, answer2, jewel },
        }.Filling();
    }

    /// <summary>The parts of one answer.</summary>
    private sealed class Answer(Palette palette)
    {
        /// <summary>Seconds after which an answer accepts quick taps: by then the reader has seen what she is tapping on.</summary>
        private const double TimeToInsist = 2;

        public Button Button { get; } = new();

        /// <summary>
        /// The size of 46 is a starting value that Place replaces, while the lower limit of 28
        /// stays. The label ignores the pointer, so that a tap on the words reaches the answer
        /// below them.
        /// </summary>
        public Label Label { get; } = new()
        {
            Style = Theme.Said with { Alignment = Theme.Centered, AutoSize = true, MaxSize = 46, MinSize = 28, MaxLines = 2 },
            CatchesPointer = false,
        };

        public Picture Ground { get; } = new()
        {
            Color = Color.White.WithAlpha(0),
            Shape = SpriteShape.Sliced,
            UnitsPerPixel = Shapes.UnitsPerPixel,
            CatchesPointer = false,
        };

        public Picture Pressed { get; } = new() { Color = Color.White.WithAlpha(0), Shape = SpriteShape.Filled, Fill = 0, CatchesPointer = false };

        /// <summary>
        /// The pressed overlay lies under a mask, because its sprite may be a plain rectangle, such
        /// as SecretLight, that would stick out at the rounded corners. AnswerFace gets the same
        /// light, shine, fill and ring objects that are placed in the tree.
        /// </summary>
        public SceneObject Build(string name)
        {
            var (light, ring) = (OuterEffect.Glow(palette.Accent, Theme.CardCorner), OuterEffect.Ring(Theme.CardCorner));
            var shine = Theme.Background(Theme.CardCorner, Color.Clear);
            shine.CatchesPointer = false;
            var face = new SceneObject("Face")
            {
                Components = { OuterEffect.Shadow(Theme.CardCorner), light, Ground, ring },
                Children =
                {
                    new SceneObject("Shine") { Components = { shine } }.Filling(),
                    new SceneObject("Cut")
                    {
                        Components = { new Mask { Corner = Theme.CardCorner } },
                        Children = { new SceneObject("Pressed") { Components = { Pressed } }.Filling() },
                    }.Filling(),
                    Theme.Text(Label, "Words"),
                },
            }.Filling();
            return new SceneObject(name)
            {
                Components =
                {
                    new HitArea(),
                    new AnswerFace(Button, palette) { Face = face, Light = light, Shine = shine, Fill = Pressed, Ring = ring },
                    Button,
                    new AllowQuickTaps { After = TimeToInsist },
                },
                Children = { face },
            };
        }
    }
}
