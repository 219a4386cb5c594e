/*
 * Polls the content manager until four handlers exist, then starts one routine for each of them.
 * The first picture and the text go to the children that Template creates. The second picture and
 * the sound go to objects named "New Sprite" and "Audio Source", which are looked up in the
 * scenes.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>Waits until the catalogue has two pictures, a text and a sound, and then shows and plays them.</summary>
internal sealed class TestContentManager : VantorComponent
{
    private const string FirstPicture = "saltlight/assets/bg/pier-etc.pvr", SecondPicture = "saltlight/assets/bg/lamproom-etc.pvr", Words = "test/test.txt",
        Sound = "test/test.mp3";

    public static SceneObject Template() => new(nameof(TestContentManager))
    {
        Components = { new TestContentManager() },
        Children = { new SceneObject("Image") { Components = { new Picture() } }.At(0, 0, 250, 300), Theme.Text("", Theme.Body).At(280, 0, 700, 300) },
    };

    protected override void OnFirstFrame() => StartRoutine(WaitForAll());

    /// <summary>
    /// Gives null both for an unknown path and for a handler of another type, so WaitForAll keeps
    /// waiting in either case.
    /// </summary>
    private static T? Find<T>(string path) where T : class => ContentManager.Instance.GetHandler(path, ignoreExtension: false) as T;

    private async Coroutine WaitForAll()
    {
        while (true)
        {
            await Wait.Seconds(0.1);
            // All four must be found in the same pass. If one is missing, the next pass looks for
            // all of them again.
            if (Find<TextureContentHandler>(FirstPicture) is not { } first || Find<TextureContentHandler>(SecondPicture) is not { } second
                || Find<TextContentHandler>(Words) is not { } words || Find<AudioClipContentHandler>(Sound) is not { } sound)
                continue;
            // Separate routines, so that a slow download doesn't delay the other parts.
            foreach (var show in new[] { ShowPart(first), ShowWhole(second), ShowText(words), Play(sound) })
                StartRoutine(show);
            return;
        }
    }

    private async Coroutine ShowPart(TextureContentHandler picture) =>
        Owner.Find("Image")!.Get<Picture>()!.Sprite = await picture.GetSprite(new(10, 10, 250, 300), new(0.25f, 0.7f));

    private static async Coroutine ShowWhole(TextureContentHandler picture)
    {
        var sprite = await picture.GetSprite();
        // Without such an object the picture is still loaded, but shown nowhere.
        Scenes.Find("New Sprite")?.Get<StageSprite>()?.Sprite = sprite;
    }

    private async Coroutine ShowText(TextContentHandler words) => Owner.Find("Text")!.Get<Label>()!.Text = await words.GetText();

    private static async Coroutine Play(AudioClipContentHandler sound)
    {
        var clip = await sound.GetAudioClip();
        if (Scenes.Find("Audio Source")?.Get<SoundSource>() is not { } source)
            return;
        source.Clip = clip;
        source.Play();
    }
}
