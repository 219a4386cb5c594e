using Corvelle.Engine;

namespace Corvelle;

/// <summary>One question in the list. The sign at its end takes the scene's colour for what is under the pointer.</summary>
internal sealed class SupportViewReponse : VantorComponent
{
    internal required int repId;

    public static SceneObject Template(string question, int repId)
    {
        var (view, words) = (new SupportViewReponse { repId = repId }, new Label { Text = question });
        var row = Theme.Button("Question", view.OnClick, words: words);
        words.Style = Theme.Note with { Color = Theme.Ink };
        words.Owner.Get<LayoutElement>()!.FlexibleWidth = 1;
        var face = row.Find("Face")!.Arranged(padding: new(Theme.CardGap, Theme.SmallGap));
        face.Get<OuterEffect>()!.IsInside = true;   // the list would cut it off
        var sign = Theme.Image(IconName.Right, 28, Theme.SecondaryTextColor).Sized(28);
        face.Children.Add(sign);
        var button = row.Get<Button>()!;
        button.Target = sign.Get<Icon>();
        button.Colors = new(Theme.SecondaryTextColor, Theme.SecondaryTextColor, Theme.SecondaryTextColor, Theme.SecondaryTextColor, Theme.Off);
        return row.With(new ColorButton { Buttons = [row] }, view);
    }

    public void OnClick() => UI_Support.Instance?.OpenReponse(repId);
}
