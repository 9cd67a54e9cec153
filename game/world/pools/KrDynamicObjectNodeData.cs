namespace Kr.Persistence;

/// <summary>The loose things of a tile: cones, benches, signs, and whatever else a machine knocks over.</summary>
public sealed class KrDynamicObjectNodeData
{
    public struct ObjectData
    {
        public int objectId;
        public Vector3 position;
        public Quaternion rotation;

        /// <summary>The pieces of a fence are stretched to fit.</summary>
        public Vector3 scale = Vector3.One;

        public ObjectData() { }
    }

    public ObjectData[]? data;

    public bool IsValid() => data is { Length: > 0 };
}
