namespace Kr;

/// <summary>One cell of the grid in which cargo stands on a machine.</summary>
public struct KrCargoGridSegment(Vector3 position, Int3 arrayIndex, KrCargoObject? cargo, bool isBlocked)
{
    /// <summary>In the frame of the cargo area.</summary>
    public Vector3 position = position;
    public bool isBlocked = isBlocked;
    public Int3 arrayIndex = arrayIndex;
    public KrCargoObject? cargo = cargo;
}
