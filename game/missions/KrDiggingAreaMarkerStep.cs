namespace Kr.Mission;

/// <summary>A short piece of the line round an area.</summary>
public struct KrDiggingAreaMarkerStep
{
    /// <summary>The ground below it has moved, and the paint has gone with it.</summary>
    public bool changed;
    public Vector3 worldPoint;
}
