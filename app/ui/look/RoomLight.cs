using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The light that the first picture of a page throws into the room: the picture itself, so blurred that only its colours are left.</summary>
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

    /// <summary>It fills its rectangle; else it fades on its way down.</summary>
    public bool IsWhole { get; init; }

    /// <summary>The picture that shines.</summary>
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

    /// <summary>What it throws on the page, for others to show, too. It comes a moment after its source.</summary>
    public Sprite? Light => _light;

    protected override void Draw(in DrawContext context) =>
        _drawer.Draw(context, _light, new(0, 0, context.Size.X, context.Size.Y), new SpriteLook(Color));

    private void Take(Sprite? source, Sprite? light)
    {
        if (source != _source)
            return;                              // another picture shines by now
        _light = light;
        Redraw();
    }

    /// <summary>The mean colour of each field, perhaps fainter from row to row. The bottom row comes first.</summary>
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

    /// <summary>Neighbours share their light, or a bright window would stand on the page as a column.</summary>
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
