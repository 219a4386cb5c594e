namespace Corvelle.Server;

/// <summary>When events end: as the control page has set it, else always in two weeks.</summary>
internal sealed class EventCalendar(PlayerStore store, Library library, TimeProvider clock)
{
    private const int Days = 14;

    public IEnumerable<string> Events => library.Books.Select(static book => book.Event).OfType<string>().Distinct();

    public DateTimeOffset EndOf(string name) => store.FindEventEnd(name) is { } end
        ? DateTimeOffset.FromUnixTimeSeconds(end)
        : new DateTimeOffset(clock.GetUtcNow().Date, TimeSpan.Zero).AddDays(Days);

    public bool IsOver(Book? book) => book?.Event is { } name && EndOf(name) <= clock.GetUtcNow();

    /// <param name="end">Null removes the end time, so that the event always has two weeks left.</param>
    public void SetEnd(string name, DateTimeOffset? end)
    {
        if (!Events.Contains(name))
            throw new RequestRefusedException("There is no such event.");
        store.SetEventEnd(name, end?.ToUnixTimeSeconds());
    }
}
