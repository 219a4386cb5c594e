using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Coloured light behind the upper part of a page: the page's first picture, so blurred that only its colours are left.</summary>
internal sealed class RoomLight : Graphic
{
    /// <summary>How far down a page it reaches.</summary>
    public const float Depth = 900;

    private const int Columns = 32, Rows = 18;

    private readonly SpriteDrawer _drawer;
    private Sprite? _source;
    private Sprite? _light;

    public RoomLight()
    {
        _drawer = new(this);
        CatchesPointer = false;
        Color = Color.White.WithAlpha(0.4f);
    }

    /// <summary>Whether the light fills its rectangle evenly; otherwise it fades out towards the bottom.</summary>
    public bool IsWhole { get; init; }

    /// <summary>The picture that gives the light its colours.</summary>
    public Sprite? Source
    {
        get => _source;
        set
        {
            if (_source == value)
                return;
            _source = value;
            if (value != null)
                MainThread.Run(() => Blur(value.Texture, IsWhole), light => Take(value, light));
            else
                Take(null, null);
        }
    }

    /// <summary>The blurred picture, which other components may show, too. It is calculated in the background after <see cref="Source"/> is set.</summary>
    public Sprite? Light => _light;

    protected override void Draw(in DrawContext context) =>
        _drawer.Draw(context, _light, new(0, 0, context.Size.X, context.Size.Y), new SpriteLook(Color));

    private void Take(Sprite? source, Sprite? light)
    {
        if (source != _source)
            return;                              // the source has changed meanwhile
        _light = light;
        Redraw();
    }

    /// <summary>Reduces a picture to a grid of mean colours, bottom row first. Unless the light is whole, its rows fade out towards the bottom.</summary>
    private static Sprite Blur(Texture texture, bool isWhole)
    {
        byte[] pixels = texture.ReadPixels(), light = new byte[4 * Columns * Rows];
        var all = new Vector3[Columns * Rows];
        for (int field = 0; field < Columns * Rows; field++)
        {
            int column = field % Columns, row = field / Columns, count = 0;
            Span<int> sum = [0, 0, 0];
            for (int y = row * texture.Height / Rows; y < (row + 1) * texture.Height / Rows; y += 4)
            {
                for (int x = column * texture.Width / Columns; x < (column + 1) * texture.Width / Columns; x += 4, count++)
                {
                    for (int part = 0; part < 3; part++)
                        sum[part] += pixels[4 * (y * texture.Width + x) + part];
                }
            }
            all[field] = new Vector3(sum[0], sum[1], sum[2]) / Math.Max(1, count);
        }
        for (int field = 0; field < Columns * Rows; field++)
        {
            var color = MeanAround(all, field % Columns, field / Columns, isWhole ? 2 : 4);
            (light[4 * field], light[4 * field + 1], light[4 * field + 2]) = ((byte)color.X, (byte)color.Y, (byte)color.Z);
            light[4 * field + 3] = isWhole ? byte.MaxValue : (byte)(255 * (field / Columns) / (Rows - 1));
        }
        return new(Texture.FromPixels($"light of {texture.Name}", Columns, Rows, light));
    }

    /// <summary>Mixes the colour of a grid cell with those around it; otherwise a bright spot in the picture would be visible as a column of light.</summary>
    private static Vector3 MeanAround(Vector3[] fields, int column, int row, int reach)
    {
        var (sum, weight) = (Vector3.Zero, 0f);
        for (int y = Math.Max(0, row - reach); y <= Math.Min(Rows - 1, row + reach); y++)
        {
            for (int x = Math.Max(0, column - reach); x <= Math.Min(Columns - 1, column + reach); x++)
            {
                float near = (reach + 1 - Math.Abs(x - column)) * (reach + 1 - Math.Abs(y - row));
                (sum, weight) = (sum + near * fields[y * Columns + x], weight + near);
            }
        }
        return sum / weight;
    }
}
