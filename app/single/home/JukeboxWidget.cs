/*
 * Plays one looping track at a time and shows a small player for it. Begin waits a moment and then
 * calls PlayJukebox, as the skip buttons do; Play chooses a name, loads its clip and passes it to
 * PlayTrack. The names and the routine that reads them are shared by all jukeboxes of the run,
 * while the sound source and the buttons belong to one widget.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Plays the music of the app's series, and lets the reader pause it or choose another track.</summary>
internal sealed class JukeboxWidget : VantorUI
{
    private const float ButtonSize = 72;

    /// <summary>The names of the tracks, for every jukebox of this run.</summary>
    private static readonly PerRun<List<string>> _allInfos = new(static () => []);

    /// <summary>
    /// The one routine that reads the names. It is kept after it has finished, so later callers
    /// wait for it without starting another.
    /// </summary>
    private static readonly PerRun<Routine?> _reading = new(static () => null);

    /// <summary>
    /// Because of Loop, a track repeats until the reader picks another one; nothing here moves on
    /// by itself.
    /// </summary>
    internal readonly SoundSource _audioSource = new() { Loop = true };

    /// <summary>The visible part of the jukebox; active if there is a track to play.</summary>
    internal readonly SceneObject _container;
    internal readonly SceneObject _pauseButton, _resumeButton;
    internal float _targetVolume = 0.5f;

    // Seconds
    internal float _lerpTime = 1;
    internal float _delayBeforeStart = 1;

    /// <summary>
    /// Set as soon as this widget has chosen a track, so the special choice for the first launch of
    /// the app is made at most once.
    /// </summary>
    private bool _firstLaunched;

    public JukeboxWidget()
    {
        _pauseButton = Theme.IconButton("Pause", IconName.Pause, PauseJukebox, size: ButtonSize);
        _resumeButton = Theme.IconButton("Resume", IconName.Play, ResumeJukebox, size: ButtonSize);
        var previous = Theme.IconButton("Previous", IconName.Skip, () => PlayJukebox(playForward: false), size: ButtonSize);
        // Mirrors the skip icon so that it points backwards.
        previous.GetBelow<Icon>().First().Rect.Scale = new(-1, 1);
        _container = Theme.Row("Player", Theme.TinyGap,
            Theme.Image(IconName.Note, 40, Theme.Palette.Accent).Sized(ButtonSize, ButtonSize), previous, _pauseButton, _resumeButton,
            Theme.IconButton("Next", IconName.Skip, () => PlayJukebox(playForward: true), size: ButtonSize)).Arranged(padding: new(Theme.TinyGap))
                .With(Theme.Background(Theme.CardCorner, Theme.Palette.Background.WithAlpha(0.6f)));
        _container.Active = false;
    }

    public static SceneObject Template()
    {
        var jukebox = new JukeboxWidget();
        return new(nameof(JukeboxWidget))
        {
            Components = { jukebox._audioSource, jukebox, new LayoutGroup { Alignment = new(1, 0) } },
            Children = { jukebox._container },
        };
    }

    /// <summary>Returns the track after the current one, or a random track if the current one isn't in the list.</summary>
    public static string GetNextMusic(List<string> list, string? current) => Choose(list, current, 1);

    public static string GetPreviousMusic(List<string> list, string? current) => Choose(list, current, -1);

    /// <summary>Returns the names of all tracks. They are loaded once in each run of the app, and all callers wait for the same routine.</summary>
    public static async Coroutine<List<string>> GetAllInfos()
    {
        // The routine runs on VantorRoutineHost and not on a widget, because other callers may be
        // waiting for it too.
        await Wait.For(_reading.Value ??= VantorRoutineHost.Start(Read()));
        return _allInfos.Value;
    }

    public void PlayJukebox(bool playForward) => StartRoutine(nameof(PlayJukebox), Play(playForward));

    public void PauseJukebox()
    {
        _audioSource.Pause();
        RefreshButtons();
    }

    public void ResumeJukebox()
    {
        // Without a clip there is nothing to resume, so a track is chosen first.
        if (_audioSource.Clip == null)
        {
            PlayJukebox(playForward: true);
            return;
        }
        _audioSource.Resume();
        RefreshButtons();
    }

    protected override void OnFirstFrame() => StartRoutine(Begin());

    private static string Choose(List<string> list, string? current, int step)
    {
        int at = list.IndexOf(current ?? "");
        // Wraps around at both ends: with three tracks, a step of 1 from index 2 gives (2 + 1 + 3)
        // % 3 = 0, and a step of -1 from index 0 gives 2. Adding the count matters because % keeps
        // the sign in C#, and -1 isn't a valid index. The list mustn't be empty.
        return list[at < 0 ? Random.Shared.Next(list.Count) : (at + step + list.Count) % list.Count];
    }

    private static async Coroutine Read()
    {
        var document = await ConfigFilesService.Instance.GetConfigJSON("jukebox");
        // Tracks without a name are dropped, since the name is also used as the path of the sound.
        _allInfos.Value = [.. document["jukebox"].Items.Select(static track => track["name"].Text ?? "").Where(static name => name != "")];
        if (_allInfos.Value.Count == 0)
            Log.Warning("There is no music to play.");
    }

    private async Coroutine Begin()
    {
        await Wait.Seconds(_delayBeforeStart);
        // FadeIn starts from the current volume, so the first track rises from silence.
        _audioSource.Volume = 0;
        PlayJukebox(playForward: true);
    }

    private async Coroutine Play(bool forward)
    {
        var tracks = await GetAllInfos();
        // The loop below is then skipped as well, and the player stays hidden.
        if (tracks.Count == 0)
            _container.Active = false;
        // The clip's name is looked up in the list, so it has to equal the track's name there;
        // otherwise the next choice is random.
        string? track = _audioSource.Clip?.Name;
        // A track that can't be loaded is passed over in the chosen direction. From A in the list
        // A, B, C, going forward tries B, C and then A, and gives up after that.
        for (int tries = 0; tries < tracks.Count; tries++)
        {
            track = !_firstLaunched && VantorPlatformMain.Instance is { IsFirstLaunch: true } ? tracks[0]
                : forward ? GetNextMusic(tracks, track)
                : GetPreviousMusic(tracks, track);
            _firstLaunched = true;
            if (await AudioClipContentHandler.GetResource($"sounds/{track}", ConfigSettings.Settings.appName, GetUniverseName()) is { } clip)
            {
                PlayTrack(clip);
                return;
            }
        }
    }

    /// <summary>Plays a track. It fades in, unless another one was playing.</summary>
    private void PlayTrack(SoundClip clip)
    {
        _audioSource.Clip = clip;
        _audioSource.Position = 0;
        // If a track is playing, the new one takes over at the present volume. After a pause, the
        // fade begins at the volume that was left.
        if (!_audioSource.IsPlaying)
        {
            _audioSource.Play();
            StartRoutine(nameof(FadeIn), FadeIn());
        }
        _container.Active = true;
        RefreshButtons();
    }

    private async Coroutine FadeIn()
    {
        float from = _audioSource.Volume;
        for (float time = 0; time < 1; time += Host.FrameLength / _lerpTime)
        {
            _audioSource.Volume = float.Lerp(from, _targetVolume, time);
            await Wait.Frame;
        }
        // The loop ends before it has set the full value, so the target is set exactly here. With
        // the defaults, the volume is about 0.25 after half a second.
        _audioSource.Volume = _targetVolume;
    }

    private void RefreshButtons()
    {
        // Read before the buttons are swapped, because the check below needs the button that was
        // selected until then.
        var selected = Selection.Current;
        (_pauseButton.Active, _resumeButton.Active) = (_audioSource.IsPlaying, !_audioSource.IsPlaying);
        if (selected == _pauseButton || selected == _resumeButton)       // keeps the selection on the button that has replaced the other one
            Selection.Current = _audioSource.IsPlaying ? _pauseButton : _resumeButton;
    }
}
