using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class AIOGraphSideStoryItem
{
    private const float Folded = 160, Unfolded = 384;

    public static SceneObject Template()
    {
        var (playLabel, payLabel) = (new Label(), new Label());
        var (row, art, face, loader) = ListRow.Build(new SceneObject("Edge"), Corner(out var corner), out var words);
        SceneObject Button(string name, Label? label, ButtonKind kind) => Look.Button(name, () => row.Get<AIOGraphSideStoryItem>()!.UIClick_ContinueChapter(), kind, words: label);
        var item = new AIOGraphSideStoryItem
        {
            _targetHeight = (Folded, Unfolded),
            _titleLabel = new Label { Style = Look.CardTitle with { Size = 38, MaxSize = 38, MaxLines = 1 } },
            _descriptionLabel = new Label { Style = Look.Body with { MaxLines = 2 } },
            _unlockConditionsLabel = new Label { Style = Look.Small },
            _backgroundImage = art,
            _progressionCorner = corner,
            _playButton = Button("Play", playLabel, ButtonKind.Main),
            _payButton = Button("Pay", payLabel, ButtonKind.Main),
            _progressButton = Button("Progress", null, ButtonKind.Plain).Saying("VELAMY_READ_ON"),
            _loader = loader,
            _playButtonLabel = playLabel,
            _payButtonLabel = payLabel,
            _face = face,
        };
        words.Get<LayoutGroup>()!.Alignment = new(0, 1);
        words.Get<LayoutGroup>()!.Padding = new(0, 0, 36, 0);
        // This comes with the height: the keys must not reach what isn't seen.
        var more = Look.Column("More", Look.Between,
            Look.Words(item._descriptionLabel, "Description"), Look.Row("Buttons", 0, item._playButton, item._payButton, item._progressButton));
        more.Get<LayoutGroup>()!.Padding = new(0, 0, Look.Hair, 0);
        more.Components.Add(new CanvasGroup { Alpha = 0, Interactable = false, CatchesPointer = false });
        more.Components.Add(new AiOCanvasGroup());
        words.Children.AddRange([Look.Words(item._titleLabel, "Title"), Look.Words(item._unlockConditionsLabel, "Condition"), more]);
        words.Filling(Look.Groups, Look.Between);
        row.Components.Add(item);
        return row;
    }

    private static SceneObject Corner(out SceneObject corner)
    {
        corner = new SceneObject("Reading") { Components = { Look.Ground(30, Look.Saltlight.Night.WithAlpha(0.72f)) }, Children = { Look.Image(IconName.Reading, 36, Look.Saltlight.Accent).Filling() } };
        corner.Rect.Anchor = corner.Rect.Pivot = new(1);
        (corner.Rect.AnchoredPosition, corner.Rect.SizeDelta) = (new(-Look.Tight), new(60));
        return corner;
    }
}
