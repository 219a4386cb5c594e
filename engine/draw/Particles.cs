using System.Numerics;
using SkiaSharp;

namespace Corvelle.Engine;

/// <summary>
/// Many small sprites that live for a while: dust, sparks, rain. Everything may be changed while they fly.
/// Lengths are in stage units on the stage, and in canvas units on a screen; positions are relative to the object.
/// </summary>
public sealed class Particles : StageGraphic
{
    private const int Most = 3000;

    private readonly SKPaint _paint = new();
    private readonly Stamps _stamps = new();
    private Particle[] _all = new Particle[64];
    private int _count;
    private float _time;
    private float _due;
    private Vector2 _low, _high;

    public Particles() => CatchesPointer = false;

    /// <summary>The sprite of every particle; a soft dot if none is set.</summary>
    public Sprite? Sprite { get; set; }

    /// <summary>New particles per second.</summary>
    public float Rate { get; set; }

    /// <summary>Groups of particles that start together, at times relative to the start of each round.</summary>
    public Burst[] Bursts { get; set; } = [];

    /// <summary>Seconds of one round.</summary>
    public float Duration { get; set; } = 5;

    /// <summary>If true, a new round begins when one is over; otherwise no particles are added after the first.</summary>
    public bool Loops { get; set; } = true;

    /// <summary>If true, it starts with as many particles as if it had already been running for a whole lifetime.</summary>
    public bool StartsFull { get; set; }

    /// <summary>Seconds that each particle lives.</summary>
    public Between Lifetime { get; set; } = new(5);

    /// <summary>Speed at the start, in units per second.</summary>
    public Between Speed { get; set; } = new(1);

    /// <summary>Width of a particle, which <see cref="Growth"/> may change over time.</summary>
    public Between Size { get; set; } = new(0.1f);

    /// <summary>Degrees, counter-clockwise from the right.</summary>
    public Between Direction { get; set; } = new(0, 360);

    /// <summary>Size of the area around the object's position in which particles start; null for the object's own rectangle.</summary>
    public Vector2? Area { get; set; }

    /// <summary>Acceleration in units per second, per second.</summary>
    public Vector2 Gravity { get; set; }

    /// <summary>How far they sway to the sides.</summary>
    public float Sway { get; set; }

    /// <summary>The part of the life in which they appear, and in which they fade away.</summary>
    public (float In, float Out) Fade { get; set; } = (0.2f, 0.4f);

    /// <summary>How large they are at the start and at the end of their life, as fractions of their size.</summary>
    public (float Start, float End) Growth { get; set; } = (1, 1);

    /// <summary>Additive blending, for glows and sparks.</summary>
    public bool IsAdditive { get; set; }

    /// <summary>The number of living particles.</summary>
    public int Count => _count;

    private Vector2 Origin => Area ?? Rect.PlainSize;

    /// <summary>Removes all particles and starts again.</summary>
    public void Restart()
    {
        (_count, _time, _due) = (0, 0, 0);
        if (StartsFull)
        {
            for (float passed = 0; passed < Lifetime.Max; passed += 0.1f)
                Step(0.1f);
        }
        Redraw();
    }

    internal override (Vector2 Size, Matrix3x2 ToParent) Box() => _count == 0
        ? (Vector2.Zero, Rect.ToParent)
        : (_high - _low, new Matrix3x2(1, 0, 0, -1, _low.X, _high.Y) * Rect.ToParent);

    protected internal override void Draw(in DrawContext context)
    {
        if (_count == 0 || _stamps.Open(Sprite ?? SoftShapes.Glow, IsAdditive ? Color.White : Color.WithAlpha(1)) is not { } stamps)
            return;
        using var copier = new PixelCopier(context.Canvas, _paint, IsAdditive);
        var matrix = context.Canvas.TotalMatrix;
        context.Canvas.ResetMatrix();
        foreach (ref readonly var particle in _all.AsSpan(0, _count))
        {
            float life = particle.Age / particle.Lifetime, alpha = Color.A * context.Alpha * Visibility(life);
            if (alpha < 0.004f)
                continue;
            var place = particle.Place + new Vector2(MathF.Sin(particle.Age * 1.3f + particle.Phase) * Sway, 0) - new Vector2(_low.X, _high.Y);
            var at = matrix.MapPoint(place.X, -place.Y);
            var (picture, x, y) = stamps.Get(particle.Size * float.Lerp(Growth.Start, Growth.End, life) * context.Scale, new(at.X, at.Y));
            copier.Draw(picture, x, y, Color.WithAlpha(alpha));
        }
        context.Canvas.SetMatrix(matrix);
    }

    protected override void OnActivate() => Restart();

    protected override void OnFrame()
    {
        bool wasEmpty = _count == 0;
        Step(Host.FrameLength);
        if (!wasEmpty || _count > 0)
            Redraw();
    }

    protected override void OnDestroy() => _stamps.Free();

    private void Step(float seconds)
    {
        Emit(seconds);
        int kept = 0;
        var (low, high) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        for (int i = 0; i < _count; i++)
        {
            ref var particle = ref _all[i];
            particle.Age += seconds;
            if (particle.Age >= particle.Lifetime)
                continue;
            particle.Speed += Gravity * seconds;
            particle.Place += particle.Speed * seconds;
            var reach = new Vector2(particle.Size * 0.5f * Math.Max(1, Math.Max(Growth.Start, Growth.End)));
            low = Vector2.Min(low, particle.Place - reach);
            high = Vector2.Max(high, particle.Place + reach);
            _all[kept++] = particle;
        }
        _count = kept;
        (_low, _high) = (low - new Vector2(Sway, 0), high + new Vector2(Sway, 0));
    }

    private void Emit(float seconds)
    {
        if (!Loops && _time >= Duration)
            return;
        float end = _time + seconds;
        foreach (var burst in Bursts)
        {
            if (burst.Time >= _time && burst.Time < end || Loops && burst.Time < end - Duration)     // the frame may also contain the start of the next round
                Add(burst.Count);
        }
        _time = end;
        if (Loops && _time >= Duration)
            _time -= Duration;
        _due += Rate * seconds;
        Add((int)_due);
        _due -= (int)_due;
    }

    private void Add(int count)
    {
        for (count = Math.Min(count, Most - _count); count > 0; count--)
        {
            if (_count == _all.Length)
                Array.Resize(ref _all, _count * 2);
            var (sin, cos) = MathF.SinCos(Direction.Pick() * MathF.PI / 180);
            var origin = Origin * new Vector2(Random.Shared.NextSingle() - 0.5f, Random.Shared.NextSingle() - 0.5f);
            _all[_count++] = new Particle
            {
                Place = origin + (Area == null ? (new Vector2(0.5f) - Rect.Pivot) * Origin : Vector2.Zero),
                Speed = new Vector2(cos, sin) * Speed.Pick(),
                Lifetime = Math.Max(Lifetime.Pick(), 0.01f),
                Size = Size.Pick(),
                Phase = Random.Shared.NextSingle() * MathF.Tau,
            };
        }
    }

    private float Visibility(float life) =>
        Math.Min(1, Math.Min(Fade.In > 0 ? life / Fade.In : 1, Fade.Out > 0 ? (1 - life) / Fade.Out : 1));

    private struct Particle
    {
        public Vector2 Place, Speed;
        public float Age, Lifetime, Size, Phase;
    }
}

/// <summary>A number of particles that start together, at a time of each round.</summary>
public readonly record struct Burst(float Time, int Count);

/// <summary>A range from which a random value is picked.</summary>
public readonly record struct Between(float Min, float Max)
{
    public Between(float always) : this(always, always) { }

    public float Pick() => float.Lerp(Min, Max, Random.Shared.NextSingle());

    public static Between operator *(Between range, float factor) => new(range.Min * factor, range.Max * factor);
}
