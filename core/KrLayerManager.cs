using System.Collections;

namespace Kr;

/// <summary>The one place that says which layers count as solid, as ground, as machine and so on. Bit n stands for layer n.</summary>
public sealed class KrLayerManager : KrManager<KrLayerManager>
{
    public int solidObjects;
    public int machineLayers;
    public int wheelCollision;
    public int contextMenuObjects;
    public int earth;
    public int cameraPositionCollision;
    public int cameraSphereCollision;
    public int solidDynamicObjects;
    private int unloadCollision;

    public static int SolidObjects => Instance.solidObjects;

    public static int UnloadCollision => Instance.unloadCollision;

    public static int MachineLayers => Instance.machineLayers;

    [Unused] public static int WheelCollision => Instance.wheelCollision;

    public static int ContextMenuObjects => Instance.contextMenuObjects;

    public static int Earth => Instance.earth;

    public static int CameraPositionCollision => Instance.cameraPositionCollision;

    public static int CameraSphereCollision => Instance.cameraSphereCollision;

    public static int SolidDynamicObjects => Instance.solidDynamicObjects;

    public static int Mask(params ReadOnlySpan<KrLayer> layers)
    {
        int mask = 0;
        foreach (KrLayer layer in layers) mask |= 1 << (int)layer;
        return mask;
    }

    public override IEnumerator Init()
    {
        unloadCollision = solidObjects & ~Mask(KrLayer.SolidPassThrough, KrLayer.GroundManipulator);
        // Tools go into the ground, and tell their machine by themselves how it resists.
        Physics.SetLayersCollide((int)KrLayer.GroundManipulator, (int)KrLayer.DigableGround, false);
        foreach (KrLayer layer in Enum.GetValues<KrLayer>()) Physics.SetLayersCollide((int)KrLayer.Cockpit, (int)layer, false);
        yield return null;
    }
}
