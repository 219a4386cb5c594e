using Corvelle.Engine;

namespace Corvelle;

/// <summary>Hides the change from one scene to the next. It is dark from the start, so that a new scene doesn't flash.</summary>
internal sealed class UI_BlackScreen : VantorUI, ISingleton<UI_BlackScreen>
{
    public static UI_BlackScreen? Instance => Services.Find<UI_BlackScreen>();

    public static SceneObject Template() => Cover.Build(new UI_BlackScreen(), ZOrder.Black, Theme.Palette.Background, isOpen: true, Cover.Spinner());

    public static void ShowStatic() => Instance?.Show();

    public static void HideStatic() => Instance?.Hide();
}
