namespace Corvelle.Samples;

/// <summary>Logs the name of the book with this id.</summary>
internal sealed class FindBookTest : SingleTest
{
    internal int _bookToSearch;

    public override void LaunchTest() => Progression.Instance.GetProgressionStatus(progression => Log(
        progression.GetBook(_bookToSearch) is { } book ? $"Book found : {book.MachineName}" : $"No Book found for id : {_bookToSearch}",
        level: LogLevel.ERROR));
}
