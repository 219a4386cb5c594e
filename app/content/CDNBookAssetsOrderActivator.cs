/*
 * Puts the files that a chapter needs and that aren't ready yet into the download queue, and can
 * take them out again. Both ways read the chapter's list from the "book_order" configuration and
 * pass it through Missing. _isRunning marks an activation in progress: a second one, or a
 * deactivation, waits until it has ended. The remembered book and chapter tell which files a
 * deactivation concerns.
 */
using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>When a chapter is opened, begins to download the pictures and sounds that it uses.</summary>
internal sealed class CDNBookAssetsOrderActivator
{
    private const int None = -1;

    private bool _isRunning;
    private int _curBookActivated = None;
    private int _curChapterActivated = None;

    public static CDNBookAssetsOrderActivator Instance => Services.Get<CDNBookAssetsOrderActivator>();

    public async Coroutine ActivateChapter(int bookId, int chapter)
    {
        // Checked again after each wait, because another waiting activation may have started in
        // the meantime.
        while (_isRunning)
            await DesactivateCurChapter();
        _isRunning = true;
        try
        {
            var orders = await GetAssetOrderFor(bookId, chapter);
            // Only a chapter that has a list is remembered as the current one.
            if (!orders.HasValue)
                return;
            (_curBookActivated, _curChapterActivated) = (bookId, chapter);
            DlAssets(orders);
        }
        finally
        {
            // Also reached after the early return and after an exception; otherwise later calls
            // would wait forever.
            _isRunning = false;
        }
    }

    /// <summary>Removes the files that the current chapter still waits for from the download queue.</summary>
    public async Coroutine DesactivateCurChapter()
    {
        await Wait.Until(() => !_isRunning);
        if (_curBookActivated == None)
            return;
        // The list is read again instead of being stored. Files that have become ready since are
        // skipped by Missing.
        RemoveFromDLAssets(await GetAssetOrderFor(_curBookActivated, _curChapterActivated));
        _curBookActivated = _curChapterActivated = None;
    }

    /// <returns>The content paths of a chapter; <see cref="Json.None"/> when there are none.</returns>
    private static async Coroutine<Json> GetAssetOrderFor(int bookId, int chapter)
    {
        string book = bookId.ToString(CultureInfo.InvariantCulture);
        var tags = new Dictionary<string, string> { [ConfigFilesService.TAG_BOOKID] = book };
        var order = await ConfigFilesService.Instance.GetConfigJSON("book_order", doCDNLoad: true, tags);
        var assets = order[chapter.ToString(CultureInfo.InvariantCulture)];
        // The two messages tell an unreadable book from a missing chapter; only the first is
        // logged if the book itself is absent.
        if (!order.HasValue)
            Log.Error($"Book orders for book {book} not found or not readable !");
        else if (!assets.HasValue)
            Log.Error($"Book orders for book {book} and chapter {chapter} not found !");
        return assets;
    }

    private static void DlAssets(Json chapterOrders)
    {
        foreach (var item in Missing(chapterOrders))
            RemoteContentManager.Instance.AddContent(item);
    }

    private static void RemoveFromDLAssets(Json chapterOrders)
    {
        foreach (var item in Missing(chapterOrders))
            RemoteContentManager.Instance.RemoveContent(item);
    }

    /// <summary>
    /// Paths in the list have to be without extension, and unknown ones are skipped. The query is
    /// lazy, so readiness is tested as the loop reaches each item.
    /// </summary>
    private static IEnumerable<IContentHandler> Missing(Json orders) =>
        from path in orders.Items
        let item = ContentManager.Instance.GetHandler(path.Text ?? "", ignoreExtension: true)
        where item is not null && !item.IsReadyToLoad()
        select item;
}
