using Corvelle.Engine;

namespace Corvelle;

/// <summary>Takes news out of server answers, and shows each once. It counts as seen when it arrives.</summary>
internal sealed class NewsHandler : VantorComponent
{
    private string _text = "";

    public static NewsHandler Instance => GetOrCreate<NewsHandler>();

    /// <summary>There is news that wasn't shown yet.</summary>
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
        screen.Text = _text;                     // it may have come in an earlier scene, to the screen there
        screen.Show();
    }

    protected override void OnCreate() => KeepOnlyFirst(this);
}
