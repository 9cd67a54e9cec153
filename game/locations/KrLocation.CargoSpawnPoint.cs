namespace Kr;

public partial class KrLocation
{
    /// <summary>A place where cargo is put down. One with nothing but zeros means that none is free.</summary>
    public readonly struct CargoSpawnPoint(Vector3 position, Quaternion rotation, Vector3 sweepTestOffset = default)
    {
        public readonly Vector3 position = position;
        public readonly Quaternion rotation = rotation;
        public readonly Vector3 sweepTestOffset = sweepTestOffset;

        [Unused] public bool IsNull() => position == Vector3.Zero && rotation == default && sweepTestOffset == Vector3.Zero;

        public override string ToString() => $"{position.X}_{position.Y}_{position.Z}";
    }
}
