using Corvelle.Engine;

namespace Corvelle;

/// <summary>The background of a page that opens over a story: the current background of the story, blurred and darkened.</summary>
internal sealed class StageBehind : Component
{
    private readonly Picture _picture = new() { CatchesPointer = false };

    private StageBehind(VantorUI page) => page.OnShowEvent += Take;

    public static SceneObject Template(VantorUI page)
    {
        var behind = new StageBehind(page);
        return new SceneObject("Stage") { Components = { behind._picture, new CropToFit(behind._picture), behind } }.Filling();
    }

    private void Take(VantorUI page)
    {
        var place = Services.Find<BackgroundsController>()?.Place?.Blurred;
        _picture.Sprite = place;
        _picture.Color = place == null ? Color.Clear : Color.Lerp(Theme.Palette.Background, Theme.Palette.Evening, 0.35f);
    }
}
