namespace Kr.Scene.GridSystem;

public sealed partial class KrGrid
{
    /// <summary>An oblong on the map. Points on its rim are outside.</summary>
    public struct LoadingBounds(Vector3 lowerLeft, Vector3 upperRight)
    {
        public Vector3 lowerLeft = lowerLeft, upperRight = upperRight;

        /// <summary>Holds no point at all.</summary>
        public static LoadingBounds Nothing => new(new(-float.MaxValue, 0, -float.MaxValue), new(-float.MaxValue, 0, -float.MaxValue));

        public static LoadingBounds Everything => new(new(-float.MaxValue, 0, -float.MaxValue), new(float.MaxValue, 0, float.MaxValue));

        /// <summary>A tile that has grown by so many metres on each side.</summary>
        public static LoadingBounds Around(Int2 tile, float tileSize, float margin) => new(
            new Vector3(tile.x * tileSize - margin, 0, tile.y * tileSize - margin),
            new Vector3((tile.x + 1) * tileSize + margin, 0, (tile.y + 1) * tileSize + margin));

        public readonly bool InBounds(Vector3 target) =>
            target.X > lowerLeft.X && target.Z > lowerLeft.Z && target.X < upperRight.X && target.Z < upperRight.Z;
    }

    public sealed class DynamicObjectData
    {
        public Int2 currentIndex, lastIndex = new(int.MinValue, int.MinValue);
    }
}
