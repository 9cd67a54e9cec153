/*
 * Opens the grid's sizes, directions and bounds for reading, and lets callers add or remove the
 * objects whose tile CheckGrid works out on each call.
 */
namespace Kr.Scene.GridSystem;

// What the delivered game never uses.
public partial class KrGrid
{
    [Unused] public int Count => count;

    [Unused] public int HalfCount => halfCount;

    [Unused] public float TileSize => tileSize;

    [Unused] public NeighbourFlags PreloadDirections => preloadDirections;

    [Unused] public NeighbourFlags PrimaryLODDirection => primaryLODDirection;

    [Unused] public LoadingBounds PreloadingBounds => loadingBounds;

    [Unused] public LoadingBounds SwitchBounds => tileSwitchBounds;

    /// <summary>
    /// Registering a target again replaces its entry; lastIndex then holds int.MinValue until the
    /// next CheckGrid.
    /// </summary>
    [Unused]
    public void RegisterDynamicObject(IDynamicObject target) =>
        registeredDynamicObjects[target] = new DynamicObjectData { currentIndex = TileOf(target.GetPosition()) };

    [Unused] public void UnRegisterDynamicObject(IDynamicObject target) => registeredDynamicObjects.Remove(target);
}
