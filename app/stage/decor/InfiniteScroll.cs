using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Lets a strip of pictures pass by without end: clouds, a landscape behind a train.</summary>
internal sealed class InfiniteScroll : VantorComponent
{
    /// <summary>The picture to repeat, a child of this object.</summary>
    internal required SceneObject InfiniteGO;

    /// <summary>Stage units per second.</summary>
    internal float speed = 10;
    internal bool Right2Left = true;

    /// <summary>The width that the pictures have to cover, in stage units.</summary>
    internal float ScreenWidth = 21;

    /// <summary>The pictures in a row. The first one is the next that is moved to the end.</summary>
    private readonly List<SceneObject> _backgroundPart = [];
    private float _width;
    private float _dir;

    protected override void OnFirstFrame()
    {
        _dir = Right2Left ? -1 : 1;
        if (InfiniteGO.Get<StageSprite>() is not { Size.X: > 0 } sprite)
            return;
        var (min, max) = sprite.Bounds;
        _width = max.X - min.X;
        _backgroundPart.Add(InfiniteGO);
        float covered = _width;
        do
        {
            var copy = new SceneObject(InfiniteGO.Name)
            {
                Components =
                {
                    new StageSprite
                    {
                        Sprite = sprite.Sprite,
                        Layer = sprite.Layer,
                        Order = sprite.Order,
                        Color = sprite.Color,
                        Mood = sprite.Mood,
                    },
                },
                Rect = { Scale = InfiniteGO.Rect.Scale, Z = InfiniteGO.Rect.Z },
            };
            Owner.Children.Add(copy);
            copy.Rect.WorldPosition = _backgroundPart[^1].Rect.WorldPosition - new Vector2(_width * _dir, 0);
            _backgroundPart.Add(copy);
            covered += _width;
        }
        while (covered < ScreenWidth);
    }

    protected override void OnFrame()
    {
        Rect.LocalPosition += new Vector2(speed * _dir * Host.FrameLength, 0);
        if (_backgroundPart is not [var first, ..] || Camera.Main is not { } camera)
            return;
        float x = first.Rect.WorldPosition.X, eye = camera.Rect.WorldPosition.X;
        bool isPast = Right2Left ? x < eye && eye > x + _width : x > eye + ScreenWidth;
        if (!isPast)
            return;
        first.Rect.WorldPosition = _backgroundPart[^1].Rect.WorldPosition - new Vector2(_width * _dir, 0);
        _backgroundPart.RemoveAt(0);
        _backgroundPart.Add(first);
    }
}
