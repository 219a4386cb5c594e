using Corvelle.Engine;

namespace Corvelle;

/// <summary>A question in the list. When the pointer is over it, the icon at its end is highlighted.</summary>
internal sealed class SupportViewReponse : VantorComponent
{
    internal required int repId;

    public static SceneObject Template(string question, int repId)
    {
        var view = new SupportViewReponse { repId = repId };
        var words = new Label { Text = question };
        var row = Theme.Button("Question", view.OnClick, words: words);
        words.Style = Theme.Note with { Color = Theme.Ink };
        words.Owner.Get<LayoutElement>()!.FlexibleWidth = 1;
        var face = row.Find("Face")!.Arranged(padding: new(Theme.CardGap, Theme.SmallGap));
        face.Get<OuterEffect>()!.IsInside = true;    // otherwise the list would clip the focus ring
        var sign = Theme.Image(IconName.Right, 28, Theme.SecondaryTextColor).Sized(28);
        face.Children.Add(sign);
        var button = row.Get<Button>()!;
        button.Target = sign.Get<Icon>();
        button.Colors = new(Theme.SecondaryTextColor, Theme.SecondaryTextColor, Theme.SecondaryTextColor, Theme.SecondaryTextColor, Theme.Off);
        return row.With(new ColorButton { Buttons = [row] }, view);
    }

    public void OnClick() => UI_Support.Instance?.OpenReponse(repId);
}
