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
                MainThread.Run(() => Blur(value.Texture), light => Take(value, light));
            else
                Take(null, null);
        }
    }

    protected override void Draw(in DrawContext context) =>
        _drawer.Draw(context, _light, new(0, 0, context.Size.X, context.Size.Y), new SpriteLook(Color));

    private void Take(Sprite? source, Sprite? light)
    {
        if (source != _source)
            return;                              // another picture shines by now
        _light = light;
        Redraw();
    }

    /// <summary>The mean colour of each field, fainter from row to row. The bottom row comes first.</summary>
    private static Sprite Blur(Texture texture)
    {
        byte[] pixels = texture.ReadPixels(), light = new byte[4 * Columns * Rows];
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
            for (int part = 0; part < 3; part++)
                light[4 * field + part] = (byte)(sum[part] / Math.Max(1, count));
            light[4 * field + 3] = (byte)(255 * row / (Rows - 1));
        }
        return new(Texture.FromPixels($"light of {texture.Name}", Columns, Rows, light));
    }
}
