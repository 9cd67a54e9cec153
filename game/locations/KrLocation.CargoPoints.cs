namespace Kr;

// Finding room for a piece of cargo.
public partial class KrLocation
{
    /// <summary>Metres above a piece from which the test of its place begins, and by which it goes down to it.</summary>
    private const float TestStart = 2, TestWay = 1.9f;

    public CargoSpawnPoint[] cargoSpawnPoints = [];

    public bool HasCargoSpawnPoints => cargoSpawnPoints.Length > 0;

    /// <summary>Fills the whole outline with places for cargo.</summary>
    public void SampleCargoSpawnPoints() => cargoSpawnPoints = SampleCargoSpawnPoints(bounds);

    /// <summary>Places in another outline, at this location's height. One lies beside the other as on a loading area.</summary>
    public CargoSpawnPoint[] SampleCargoSpawnPoints(Vector3[] polygon)
    {
        KrMath.PolygonExtents(polygon, out Vector3 min, out Vector3 max);
        Vector3 step = KrCargoManager.cargoGridDimension;
        var points = new List<CargoSpawnPoint>();
        for (float x = min.X; x < max.X; x += step.X)
            for (float z = min.Z; z < max.Z; z += step.Z)
                if (KrMath.PointInPolygon(polygon, new(x, 0, z))) points.Add(new(new(x, center.Y, z), Quaternion.Identity));
        return [.. points];
    }

    public CargoSpawnPoint GetCargoSpawnPoint(string cargoID)
    {
        KrCargoManager.CargoColliderData box = KrCargoManager.Instance.GetCargoColliderData(cargoID);
        return GetCargoSpawnPoint(box.size, box.center);
    }

    [Unused]
    public CargoSpawnPoint GetCargoSpawnPoint(BoxCollider cargoCollider) => GetCargoSpawnPoint(cargoCollider.Size, cargoCollider.Center);

    /// <summary>The first place where nothing stands; see <see cref="CargoSpawnPoint.IsNull"/>.</summary>
    public CargoSpawnPoint GetCargoSpawnPoint(Vector3 colliderSize, Vector3 colliderCenter)
    {
        foreach (CargoSpawnPoint point in cargoSpawnPoints)
        {
            bool isTaken = KrPositionManager.Instance.CheckAllObjectsInArea(point.position, point.rotation, colliderSize, colliderCenter,
                colliderSize.Y + TestStart, colliderSize.Y + TestWay, KrPositionManager.SweepTestParams.BlockTestAreaIfFree);
            // Cargo that is too far away to stand in the scene is in the way as well.
            if (!isTaken && KrCargoManager.Instance.IsAreaCargoFree(point.position + colliderCenter, colliderSize)) return point;
        }
        return default;
    }
}
