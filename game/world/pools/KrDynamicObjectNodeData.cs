namespace Kr.Persistence;

/// <summary>The loose things of a tile: cones, benches, signs, and whatever else a machine knocks over.</summary>
public sealed class KrDynamicObjectNodeData
{
    public struct ObjectData
    {
        public int objectId;
        public Vector3 position;
        public Quaternion rotation;
    }

    public ObjectData[]? data;

    public bool IsValid() => data is { Length: > 0 };
}
