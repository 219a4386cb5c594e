using Corvelle.Engine;

namespace Corvelle;

/// <summary>One picture or small scene in front of the figures.</summary>
internal class ForegroundInstance : VantorComponent
{
    private SpriteController _rootSpriteController = null!;

    public SceneryParameters SceneryParameters { get; set; }

    /// <summary>Its pictures can be shown without delay.</summary>
    public bool IsLoaded => _rootSpriteController.IsPrepared;

    /// <returns>Null if there is no built-in foreground of this name.</returns>
    public static ForegroundInstance? Create(string name, in SceneryParameters record, SceneObject parent)
    {
        string path = $"fg/{name.Trim()}";
        if ((Resources.Instance.Record<Template>(path)?.Make() ?? MakePicture(path)) is not { } made)
            return null;
        if (made.Get<ForegroundInstance>() is not { } instance)
            made.Components.Add(instance = new ForegroundInstance());
        instance.SceneryParameters = record;
        parent.Children.Add(made);
        return instance;
    }

    public void Launch()
    {
        UpdateImage();
        StartTranslate();
    }

    /// <summary>Starts the fade that the line defines. Without one, the picture is shown at once.</summary>
    public void UpdateImage()
    {
        var (word, time) = SceneryParameters.ReadFade();
        _rootSpriteController.Alpha = word == "out" ? 1 : 0;
        if (word == "out")
            _rootSpriteController.FadeOut(time);
        else
            _rootSpriteController.FadeIn(word == "in" ? time : 0);
    }

    public void StartTranslate() => _rootSpriteController.StartTranslation(SceneryParameters);

    public void Destroy() => Owner.Destroy();

    protected override void OnCreate()
    {
        if (Owner.Get<SpriteController>() is { } present)
            _rootSpriteController = present;
        else
            Owner.Components.Add(_rootSpriteController = new SpriteController());
        _rootSpriteController.Alpha = 0;         // until its line is launched
    }

    private static SceneObject? MakePicture(string path) => Resources.Instance.FileOf(path, ResourceKind.Picture) is { } file
        ? new SceneObject(path) { Components = { new StageSprite { Layer = LayerSorting.LayerFg, Sprite = new Sprite(Texture.Load(file)) } } }
        : null;
}
