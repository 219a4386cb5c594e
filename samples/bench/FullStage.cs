/*
 * Assembles a scene in code: a camera, a stage with a room, three layered figures and sparks, and
 * a page of text. Build creates one FullStage and hands its ColorMood to the background and to
 * each figure layer. NextLine can therefore recolour room and figures through that shared object,
 * and it changes the text through the Label that Page places in the panel.
 */
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The most that a story shows at once: a background with a colour mood, three figures with six layers each, particles and text.</summary>
internal sealed class FullStage : Component
{
    /// <summary>
    /// From back to front, because the index of a name goes into the drawing order. Each name is
    /// also the end of a picture's file name, such as mara-hairback.webp.
    /// </summary>
    private static readonly string[] _layers = ["hairback", "body", "head", "mouth", "eyes", "hairfront"];
    private static readonly string[] _lines =
    [
        "You came! I thought the sea had kept you. Sit by the lamp, and don’t touch the salt on the door.",
        "Three letters lay on the table. Only one of them was addressed to somebody who was still alive.",
        "Listen. That isn’t the wind. The wind has never known my name.",
        "He put the key down between them, very carefully, as one puts down something that might wake.",
        "So that is the question, isn’t it? Who has kept the light burning while we were away?",
    ];

    private readonly ColorMood _mood = new();
    private readonly Label _words = new() { Style = new() { Font = new("Roboto", 700), Size = 46, LineSpacing = 66 } };
    private readonly StageSprite[] _people = new StageSprite[3 * _layers.Length];
    private int _line;

    public static SceneObject[] Build()
    {
        Stage.Layers = ["BG", "CH", "FX"];
        var stage = new FullStage();
        // At 153.6 pixels per unit, 864 pixels are 5.625 units high, which is twice the camera's
        // HalfHeight of 2.8125.
        var room = new SceneObject("Room") { Components = { new StageSprite { Sprite = Load("lamproom", 153.6f), Layer = "BG", Mood = stage._mood } } };
        var root = new SceneObject("Stage") { Components = { stage }, Children = { room } };
        // Sets the first text and tint before the scene is returned, so that it doesn't start with
        // an empty label.
        stage.NextLine();
        root.Children.AddRange([stage.Person("mara", 0, -2.9f, 1), stage.Person("idris", 1, 3.1f, -1), stage.Person("juno", 2, 0.4f, 1)]);
        root.Children.Add(new SceneObject("Sparks")
        {
            Components =
            {
                new Particles
                {
                    Layer = "FX", Rate = 25, Lifetime = new(8), Speed = new(0.05f, 0.3f), Size = new(0.03f, 0.1f), Sway = 0.1f,
                    Area = new(10, 5.6f), Color = Color.Hex("#FFC46B"), IsAdditive = true, StartsFull = true,
                },
            },
        });
        return [new SceneObject("Camera") { Components = { new Camera { HalfHeight = 2.8125f } } }, root, stage.Page()];
    }

    /// <summary>Changes the text and the colour mood, which is the most that a line of a story changes at once.</summary>
    public void NextLine()
    {
        _words.Text = _lines[_line++ % _lines.Length];
        // _line has already been increased here. The first call gives 0.04 and a tint of (1, 0.96,
        // 0.92), the fourth 0.16 and (1, 0.84, 0.68), the fifth 0 and no tint.
        float warmth = 0.04f * (_line % 5);
        _mood.Matrix = ColorMatrix.Tint(new(1, 1 - warmth, 1 - 2 * warmth));
    }

    private static Sprite Load(string name, float pixelsPerUnit, Vector2? pivot = null) =>
        new(Texture.Load(Path.Join(AppContext.BaseDirectory, "pictures", "stage", $"{name}.webp")))
        {
            PixelsPerUnit = pixelsPerUnit,
            Pivot = pivot ?? new(0.5f),
        };

    private SceneObject Person(string name, int place, float x, float facing)
    {
        var person = new SceneObject(name);
        person.Rect.AnchoredPosition = new(x, -4.2f);
        person.Rect.Scale = new(facing, 1);
        for (int i = 0; i < _layers.Length; i++)
        {
            // Steps of 10 keep the layers of a figure together: place 1 has the orders 10 to 15,
            // place 2 has 20 to 25. With more than ten layers, figures would mix.
            var layer = new StageSprite { Sprite = Load($"{name}-{_layers[i]}", 210, new(0.5f, 0)), Layer = "CH", Order = 10 * place + i, Mood = _mood };
            _people[_layers.Length * place + i] = layer;
            person.Children.Add(new SceneObject(_layers[i]) { Components = { layer } });
        }
        return person;
    }

    private SceneObject Page()
    {
        var words = new SceneObject("Words") { Components = { _words } };
        words.Rect.Fill(64, 64, 68, 40);
        var panel = new SceneObject("Panel") { Components = { new Picture { Color = Color.Hex("#142036f2") } }, Children = { words } };
        panel.Rect.Anchor = new(0.5f, 0);
        panel.Rect.Pivot = new(0.5f, 0);
        panel.Rect.SizeDelta = new(1600, 256);
        panel.Rect.AnchoredPosition = new(0, 64);
        return new SceneObject("Page") { Components = { new Canvas(), new CanvasScaler() }, Children = { panel } };
    }
}
