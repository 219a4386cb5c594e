/*
 * Makes one row of the settings: icon, title, and at the end an arrow or a control. Both Template
 * methods use Build, which assembles the row and makes it pressable if it has something to do. A
 * press goes through Press to UI_OnClick, which opens the linked page or calls _onClick. A row
 * with a linked page copies icon and title from it in the first frame and again when the language
 * changes.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A row of the settings: it opens a page, or has a control at its end.</summary>
internal class AIOSettingsSubPageButton : VantorUI
{
    private const float Height = 112, IconSize = 44;

    internal readonly Picture _background = new() { Color = Theme.Saltlight.Paper, CatchesPointer = false };
    internal readonly Icon _icon = new() { Size = IconSize, Color = Theme.Saltlight.Accent };
    internal readonly Label _titleLabel = new()
    {
        Style = Theme.ButtonWords with
        {
            Alignment = Theme.Body.Alignment with { Vertical = VerticalAlignment.Midline },
            MaxSize = 36,
            MinSize = 26,
            MaxLines = 2,
            Wrap = true,
        },
    };
    internal Color _color1 = Theme.Saltlight.Paper;
    internal Color _color2 = Theme.Saltlight.Lift;
    internal AIOSettingsSubPage? _pageLinked;

    /// <summary>Called by a row that has no linked page.</summary>
    internal Action? _onClick;

    private AIOSettingsPage? _settings;

    protected override bool IsPart => true;

    /// <summary>Creates a row that opens a page.</summary>
    public static SceneObject Template(AIOSettingsSubPageButton row) => row.Build(Theme.Image(IconName.Right, 36, Theme.HintColor).Sized(40));

    /// <summary>Creates a row with a control.</summary>
    /// <param name="clicked">What a press beside the control does.</param>
    public static SceneObject Template(IconName icon, string key, SceneObject control, Action? clicked = null)
    {
        // The action has to be known before Build, which decides there whether the row gets a
        // button.
        var row = new AIOSettingsSubPageButton { _onClick = clicked };
        row._icon.Name = icon;
        var built = row.Build(control);
        // The label gets its owner in Build, so the key cannot be set earlier.
        row._titleLabel.Owner.Localized(key);
        return built;
    }

    public virtual void UI_OnClick()
    {
        // A linked page takes precedence over _onClick. It is opened by ID, so it has to be
        // registered with the settings page; while _settings is null, before the first frame, the
        // press opens nothing.
        if (_pageLinked != null)
            _settings?.ShowPage(_pageLinked.ID);
        else
            _onClick?.Invoke();
    }

    public void UpdateUI()
    {
        // Rows without a page keep the icon and the translated title they were given.
        if (_pageLinked == null)
            return;
        _icon.Name = _pageLinked.Icon;
        _titleLabel.Text = _pageLinked.DisplayTitle;
    }

    /// <param name="colorId">0 or 1.</param>
    public void SetBackgroundColor(int colorId) => _background.Color = colorId switch { 0 => _color1, 1 => _color2, _ => _background.Color };

    protected override void OnFirstFrame()
    {
        _settings = AIOSettingsPage.Instance;
        UpdateUI();
    }

    protected override void OnLocalizeEventHandler() => UpdateUI();

    internal SceneObject Build(SceneObject end)
    {
        // The title takes the spare width, which moves the end of the row to the right edge, and
        // may shrink to make room for it.
        var text = Theme.Text(_titleLabel, "Title").With(new LayoutElement { FlexibleWidth = 1, MinWidth = 0 });
        var row = new SceneObject(_pageLinked?.ID ?? "Row")
        {
            Components =
            {
                _background,
                new LayoutGroup
                {
                    Spacing = Theme.CardGap, Padding = new(Theme.GroupGap, Theme.GroupGap, 0, 0), Alignment = new(0, 0.5f), Widths = ChildSize.Fit,
                },
                new LayoutElement { MinHeight = Height, PreferredHeight = Height },
                this,
            },
            Children = { new SceneObject("Icon") { Components = { _icon } }.Sized(56, 56), text, end },
        };
        // A row such as the one for text size has neither, so its dropdown can be pressed but the
        // row itself does not react.
        if (_pageLinked != null || _onClick != null)
        {
            var (ring, light) = (OuterEffect.Ring(Theme.ChipCorner), new Picture { Color = Color.Clear, CatchesPointer = false });
            // Card masks its rows, which would cut off a ring drawn outside the row.
            ring.IsInside = true;
            var button = new Button { Clicked = Press };
            row.With(new HitArea(), light, ring, new RowLight(button) { Light = light, Ring = ring }, button);
        }
        return row;
    }

    private void Press()
    {
        PlaySoundOneShot(InterfaceSounds.Press);
        UI_OnClick();
    }
}
