namespace Kr;

// Finding room for a piece of cargo.
public partial class KrLocation
{
    /// <summary>A place where cargo is put down. One with nothing but zeros means that none is free.</summary>
    public struct CargoSpawnPoint(Vector3 position, Quaternion rotation, Vector3 sweepTestOffset = default)
    {
        public Vector3 position = position;
        public Quaternion rotation = rotation;
        public Vector3 sweepTestOffset = sweepTestOffset;

        public readonly bool IsNull() => position == Vector3.Zero && rotation == default && sweepTestOffset == Vector3.Zero;

        public readonly override string ToString() => $"{position.X}_{position.Y}_{position.Z}";
    }

    public CargoSpawnPoint[] cargoSpawnPoints = [];

    public bool HasCargoSpawnPoints => cargoSpawnPoints.Length > 0;

    /// <summary>Fills the whole outline with places for cargo.</summary>
    public void SampleCargoSpawnPoints() => cargoSpawnPoints = SampleCargoSpawnPoints(bounds);

    /// <summary>Places in another outline, at this location's height.</summary>
    public CargoSpawnPoint[] SampleCargoSpawnPoints(Vector3[] polygon) => [];

    public CargoSpawnPoint GetCargoSpawnPoint(string cargoID) => default;

    public CargoSpawnPoint GetCargoSpawnPoint(BoxCollider cargoCollider) => GetCargoSpawnPoint(cargoCollider.Size, cargoCollider.Center);

    /// <summary>The first place where nothing stands.</summary>
    public CargoSpawnPoint GetCargoSpawnPoint(Vector3 colliderSize, Vector3 colliderCenter) => default;
}
