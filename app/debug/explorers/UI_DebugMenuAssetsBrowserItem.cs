/*
 * Builds one row of an asset list and opens its file according to its type. A press marks the row,
 * then shows a picture in the zoom view, toggles a sound, or hands a figure to the character
 * explorer. The sound source and the marked row are static and shared by the rows of all lists, so
 * a press here can change another row or stop its sound.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>One file of a list: a press shows or plays it.</summary>
internal sealed class UI_DebugMenuAssetsBrowserItem : VantorUI
{
    /// <summary>Shared by all lists, so that only one sound is played and one file is marked at a time.</summary>
    private static readonly PerRun<SoundSource?> _audioSource = new(static () => null);
    private static readonly PerRun<UI_DebugMenuAssetsBrowserItem?> _chosen = new(static () => null);

    private readonly Label _label = new();
    private readonly TweenUICanvasGroupAlpha _alphaTweener = new() { Duration = Theme.ArriveTime };

    /// <summary>
    /// The label is the only store of the name, so the text on the row is also what the resource
    /// paths and the clip comparison use.
    /// </summary>
    public required string Filename { get => _label.Text; set => _label.Text = value; }

    public required MissingAssetType Type { get; set; }

    public SceneObject Build()
    {
        var edge = new Picture
        {
            Sprite = Shapes.Edge(Theme.CardCorner, 4),
            Shape = SpriteShape.Sliced,
            UnitsPerPixel = Shapes.UnitsPerPixel,
            Color = Theme.Palette.Accent,
            CatchesPointer = false,
        };
        return new SceneObject("File")
        {
            Components = { this },
            Children =
            {
                Theme.Button(Filename, OpenFile, words: _label).Filling(),
                new SceneObject("Chosen") { Components = { edge, new CanvasGroup { Alpha = 0 }, _alphaTweener } }.Filling(),
            },
        }.Sized(height: Theme.SmallHeight);
    }

    public void OpenFile()
    {
        Log.Debug("Opening file", Filename);
        SelectThisItem();
        switch (Type)
        {
            case MissingAssetType.CHARACTER:
                OpenCharacter();
                break;
            case MissingAssetType.BACKGROUND:
                StartRoutine(OpenSprite($"bg/{Filename}"));
                break;
            case MissingAssetType.SECRET_SCENE:
                StartRoutine(OpenSprite($"gain/{Filename}"));
                break;
            case MissingAssetType.SOUND:
                OpenSound();
                break;
        }
    }

    /// <summary>Shows a picture in the whole window. The debug menu is hidden until the picture is closed.</summary>
    private async Coroutine OpenSprite(string path)
    {
        if (await TextureContentHandler.GetResource(path) is not { } sprite)
        {
            Log.Error("Asset can't be found", path);
            return;
        }
        // Checked before anything opens: without the zoom view to close again, nothing would bring
        // the hidden menu back.
        if (UI_ZoomImage.Instance is not { } zoom || Owner.GetAbove<DebugWindow>() is not { } menu)
            return;
        zoom.Open(sprite);
        menu.Hide();
        zoom.OnHideEvent += Return;

        void Return(VantorUI _)
        {
            // Removes itself at the first closing. Otherwise a later closing of the shared zoom
            // view would show the menu again, once for each picture opened before.
            zoom.OnHideEvent -= Return;
            menu.Show();
        }
    }

    private void SelectThisItem()
    {
        // A second press on the marked row must not fade its mark out, and the row remembered here
        // may have been destroyed with its list.
        if (_chosen.Value is { } before && before != this && Alive(before))
            before._alphaTweener.PlayReverse();
        _chosen.Value = this;
        _alphaTweener.PlayForward();
    }

    /// <summary>Plays the sound, or stops it if it is playing.</summary>
    private void OpenSound()
    {
        // The source belongs to the row that first needed it and can vanish with that row; the
        // next press then creates another on its own row.
        if (!Alive(_audioSource.Value))
            Owner.Components.Add(_audioSource.Value = new SoundSource());
        var source = _audioSource.Value;
        // The shared source may hold another row's clip. For "rain", the first press loads and
        // plays it, a second one stops it, and a third plays the loaded clip again.
        if (source.Clip?.Name != Filename)
            StartRoutine(nameof(PlaySound), PlaySound(source));
        else if (source.IsPlaying)
            source.Stop();
        else
            source.Play();
    }

    private async Coroutine PlaySound(SoundSource source)
    {
        string path = $"sounds/{Filename}";
        if (await AudioClipContentHandler.GetResource(path) is not { } clip)
        {
            Log.Error("Asset can't be found", path);
            return;
        }
        source.Clip = clip;
        source.Play();
    }

    private void OpenCharacter() =>
        UI_DebugMenuCharacterExplorer.Instance?.OpenExplorer([new SceneryParameters(0, Filename, x: 1, translateExpression: "0|0")]);
}
