/*
 * Holds one bit mask per purpose and offers each through a static property that reads it from
 * Instance, so an instance must exist before a mask is read. All the masks are plain fields except
 * unloadCollision, which Init derives from solidObjects.
 */
using System.Collections;

namespace Kr;

/// <summary>The one place that says which layers count as solid, as ground, as machine and so on. Bit n stands for layer n.</summary>
public sealed class KrLayerManager : KrManager<KrLayerManager>
{
    public uint solidObjects;
    public uint machineLayers;
    public uint wheelCollision;
    public uint contextMenuObjects;
    public uint earth;
    public uint cameraPositionCollision;
    public uint cameraSphereCollision;
    public uint solidDynamicObjects;
    private uint unloadCollision;

    public static uint SolidObjects => Instance.solidObjects;

    public static uint UnloadCollision => Instance.unloadCollision;

    public static uint MachineLayers => Instance.machineLayers;

    public static uint WheelCollision => Instance.wheelCollision;

    public static uint ContextMenuObjects => Instance.contextMenuObjects;

    public static uint Earth => Instance.earth;

    public static uint CameraPositionCollision => Instance.cameraPositionCollision;

    public static uint CameraSphereCollision => Instance.cameraSphereCollision;

    public static uint SolidDynamicObjects => Instance.solidDynamicObjects;

    /// <summary>
    /// Sets the bit of each layer given: layers 0 and 3 make 1 | 8 = 9. No layers give 0, and a
    /// layer named twice changes nothing.
    /// </summary>
    public static uint Mask(params ReadOnlySpan<KrLayer> layers)
    {
        uint mask = 0;
        foreach (KrLayer layer in layers) mask |= 1u << (int)layer;
        return mask;
    }

    public override IEnumerator Init()
    {
        // This runs when the routine is first advanced, not when Init is called; until then the
        // mask is 0.
        unloadCollision = solidObjects & ~Mask(KrLayer.SolidPassThrough, KrLayer.GroundManipulator);
        yield return null;
    }
}
