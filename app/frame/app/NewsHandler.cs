using Corvelle.Engine;

namespace Corvelle;

/// <summary>Takes news out of server answers. Each counts as seen when it arrives.</summary>
internal sealed class NewsHandler : VantorComponent
{
    public static NewsHandler Instance => Lasting<NewsHandler>();

    public bool IsReadyToShowNews { get; private set; }

    public void DeserializeNewsJSON(Json answer)
    {
        if (UI_Actus.Instance is not { } screen || answer["actu_id"].Int is not { } id || id == MyPrefs.GetInt(VantorPrefs.SHOP_LAST_ACTU))
            return;
        screen.Text = answer["actu_text"].Text ?? "";
        IsReadyToShowNews = true;
        MyPrefs.SetInt(VantorPrefs.SHOP_LAST_ACTU, id);
    }
}
