using Corvelle.Engine;

namespace Corvelle;

/// <summary>Reads news from the server's responses, and shows each item once. An item counts as seen as soon as it has arrived.</summary>
internal sealed class NewsHandler : VantorComponent
{
    private string _text = "";

    public static NewsHandler Instance => GetOrCreate<NewsHandler>();

    /// <summary>Whether there is news that hasn't been shown yet.</summary>
    public bool IsReadyToShowNews { get; private set; }

    public void DeserializeNewsJSON(Json answer)
    {
        if (UI_Actus.Instance is not { } screen || answer["actu_id"].Int is not { } id || id == MyPrefs.GetInt(VantorPrefs.SHOP_LAST_ACTU))
            return;
        _text = screen.Text = answer["actu_text"].Text ?? "";
        IsReadyToShowNews = true;
        MyPrefs.SetInt(VantorPrefs.SHOP_LAST_ACTU, id);
    }

    public void DisplayNews()
    {
        if (!IsReadyToShowNews || UI_Actus.Instance is not { } screen)
            return;
        IsReadyToShowNews = false;
        screen.Text = _text;                     // set again, as it may have been set on the screen of an earlier scene
        screen.Show();
    }

    protected override void OnCreate() => KeepOnlyFirst(this);
}
