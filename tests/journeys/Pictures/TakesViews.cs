namespace Journeys;

/// <summary>The views of the open world that docs/ shows.</summary>
public sealed class TakesViews : ShowsTheWorld, IKeepsPictures
{
    public override IEnumerable<string> Cases => ["port", "avenue", "bridge"];

    public override (int Width, int Height) WindowSize => (1600, 900);

    public KeptPicture PlaceOf(string picture) => new($"docs/pictures/{Case}.jpg", Width: 1600, Quality: 86);
}
