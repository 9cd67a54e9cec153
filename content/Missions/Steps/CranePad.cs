using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>A square of firm ground on which the player sets up a tower crane for a mission.</summary>
/// <param name="Place">Its middle, seen from the middle of the site.</param>
/// <param name="Height">How many metres the crane has to reach up at least.</param>
internal sealed record CranePad(Vector3 Place, int Height)
{
    /// <summary>The height for pieces that the smallest crane doesn't lift: it comes up to twenty metres.</summary>
    public const int FOR_HEAVY = 21;

    /// <summary>How it is turned, in degrees. Whoever takes the crane's seat looks over the site from there.</summary>
    public float Heading { get; init; } = Place.X > 0 ? 180 : 0;

    /// <summary>Metres along each side. A larger crane doesn't fit.</summary>
    public int Size { get; init; } = 7;

    /// <summary>The parts of the mission, counted from 0, with which it appears and after which it is cleared.</summary>
    public int First { get; init; }

    public int Last { get; init; } = int.MaxValue;

    public KrCraneArea Make() => new()
    {
        localOffset = new KrPoint(Place, Turn.Euler(0, Heading, 0)),
        workingHeight = Height,
        baseSize = Size,
        spawnSubmissionIndex = First,
        clearSubmissionIndex = Last,
    };
}
