namespace Kr;

// Whether there is room for a piece.
public partial class KrCargoManager
{
    /// <summary>The test begins so far above the piece and ends just over the ground.</summary>
    private const float TestStart = 2;
    private const float TestReach = 1.9f;

    /// <summary>A piece has room in this place. A free place counts as taken until the frame ends.</summary>
    public bool IsPointFree(string cargoID, Vector3 pos, Quaternion rot)
    {
        CargoColliderData box = GetCargoColliderData(cargoID);
        bool isTaken = KrPositionManager.Instance.CheckAllObjectsInArea(pos, rot, box.size, box.center, box.size.Y + TestStart,
            box.size.Y + TestReach, KrPositionManager.SweepTestParams.BlockTestAreaIfFree, KrLayer.Default);
        return !isTaken && IsAreaCargoFree(pos + Vector3.Transform(box.center, rot), SizeOfTurned(box.size, rot));
    }

    /// <summary>No other cargo stands in a box along the world's axes, not even cargo that is out of the scene.</summary>
    public bool IsAreaCargoFree(Vector3 center, Vector3 size)
    {
        foreach (CargoRef piece in cargoObjects.Values)
        {
            if (FindEntry(piece.data.cargoID) is not { } entry) continue;
            Vector3 middle = piece.Position + Vector3.Transform(entry.colliderCenter, piece.Rotation);
            Vector3 room = (size + SizeOfTurned(entry.colliderSize, piece.Rotation)) / 2;
            Vector3 apart = Vector3.Abs(middle - center);
            if (apart.X <= room.X && apart.Y <= room.Y && apart.Z <= room.Z) return false;
        }
        return true;
    }

    /// <summary>The box along the world's axes around a turned box.</summary>
    private static Vector3 SizeOfTurned(Vector3 size, Quaternion rotation) =>
        size.X * Vector3.Abs(Vector3.Transform(Vector3.UnitX, rotation))
        + size.Y * Vector3.Abs(Vector3.Transform(Vector3.UnitY, rotation))
        + size.Z * Vector3.Abs(Vector3.Transform(Vector3.UnitZ, rotation));
}
