namespace Corvelle.Server;

/// <summary>The entrance to a secret scene, in an open chapter.</summary>
internal sealed class SecretDoor(int chapter, Place place, ChapterSave save)
{
    public int Chapter => chapter;

    /// <summary>The line at which the secret scene is offered.</summary>
    public Place Place => place;

    public bool IsBought => save.Bought.Contains(place.Name);

    /// <summary>True if the reader has reached this line.</summary>
    public bool IsMet => save.IsDone || !place.IsAfter(new(save.Scene, save.Phrase));

    public void Buy() => save.Bought.Add(place.Name);
}
