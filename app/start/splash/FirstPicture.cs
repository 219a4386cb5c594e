using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The splash screen: a lamp in the dark, the name of the app, and a text that appears letter by letter.</summary>
internal sealed class FirstPicture : Component
{
    private const float LetterTime = 0.045f;
    private const float PauseTime = 0.6f;

    // Pixels of the picture, from its upper left corner.
    private static readonly Vector2 _size = new(2304, 1296);
    private static readonly Vector2 _wick = new(1560, 744);

    internal required SceneObject _room;
    internal required SceneObject _shade;
    internal required SceneObject _words;
    internal required Label _line;

    public static SceneObject Template()
    {
        var light = new CanvasGroup();
        var shade = new SceneObject("Shade") { Components = { new Shade { From = FillSide.Bottom } } }.Filling(top: _size.Y * 0.6f, bottom: -4);
        var room = new SceneObject("Room")
        {
            Components = { new Picture { Sprite = Load("lamp"), CatchesPointer = false }, light },
            Children = { LampFlame.Template(light).At(_wick.X, _wick.Y, 0, 0), shade },
        };
        var name = Theme.Text("Corvelle", Theme.StoryName with { MaxSize = 160, LineSpacing = 160 }, "Name");
        var line = new Label { Style = Theme.Said with { Font = Theme.Medium, Color = Theme.SecondaryTextColor } };
        var words = new SceneObject("Words") { Children = { name.At(0, 0, 860, 160), Theme.Text(line, "Line").At(0, 190, 1000, 200) } };
        return new SceneObject("FirstPicture")
        {
            Components =
            {
                new Canvas(), new CanvasScaler(), new Picture { Color = Theme.Saltlight.Background },
                new FirstPicture { _room = room, _shade = shade, _words = words, _line = line },
            },
            Children = { room, words },
        };
    }

    protected override void OnCreate()
    {
        Place();
        Host.Current.Resized += Place;
        WhenDestroyed(() => Host.Current.Resized -= Place);
        StartRoutine(Tell());
    }

    private static Sprite? Load(string name) =>
        Resources.Instance.FileOf(name, ResourceKind.Picture) is { } file ? new Sprite(Texture.Load(file)) : null;

    /// <summary>In landscape the picture fills the window. In portrait it shows the part with the lamp, and the text is below.</summary>
    private void Place()
    {
        var screen = Host.Current.ScreenSize;
        bool isTall = screen.Y > screen.X;
        Owner.Get<CanvasScaler>()!.Reference = isTall ? new(1242, 2208) : new(2208, 1242);
        var window = Rect.Size;
        float scale = isTall ? window.X / 1180 : Math.Max(window.X / _size.X, window.Y / _size.Y);
        _room.At(isTall ? window.X / 2 - (_wick.X - 60) * scale : window.X - _size.X * scale, 0, _size.X, _size.Y);
        _room.Rect.Scale = new(scale);
        _shade.Active = isTall;
        _words.At(isTall ? Theme.MarginTall : Theme.Margin, isTall ? _size.Y * scale + Theme.CardGap : window.Y * 0.3f, 1000, 400);
    }

    private async Coroutine Tell()
    {
        await Wait.Seconds(1);            // also because loading the translations would delay the first picture
        string text = i18n.Translate("LAMP_IS_LIT").Replace("{X}", "\n");
        for (int length = 1; length <= text.Length; length++)
        {
            // The rest of the text is there but transparent, so that no word jumps to the next line while it appears.
            _line.Text = $"{text[..length]}<alpha=#00>{text[length..]}";
            await Wait.Seconds(text[length - 1] == '\n' ? PauseTime : LetterTime);
        }
    }
}
