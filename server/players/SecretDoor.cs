namespace Corvelle.Server;

/// <summary>The way into a secret scene, in a chapter that lies open.</summary>
internal sealed class SecretDoor(int chapter, Place place, ChapterSave save)
{
    public int Chapter => chapter;

    /// <summary>The line before it.</summary>
    public Place Place => place;

    public bool IsBought => save.Bought.Contains(place.Name);

    /// <summary>The reader has come to it, or past it.</summary>
    public bool IsMet => save.IsDone || !place.IsAfter(new(save.Scene, save.Phrase));

    public void Buy() => save.Bought.Add(place.Name);
}
