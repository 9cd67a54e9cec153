namespace Kr.MachineSystem;

/// <summary>Marks the way to the next pipe while the rig drives up to it.</summary>
public partial class KrDrillingPipeIndicatorComponent : KrMachineComponent
{
    private const float Close = 0.1f;

    /// <summary>The point that is to come over the pipe, in the component's own space.</summary>
    [Unused] public Vector3 connectionPointTrigger;

    public bool showIndicator = true;

    private int solidNoGroundManipulator;

    public override void InitComponent() => solidNoGroundManipulator = KrDrillingGuide.SolidLayers;

    public override void LateUpdateComponent()
    {
        if (!showIndicator) return;
        KrDrillingGuide.Draw(Transform.ToWorldPoint(connectionPointTrigger), solidNoGroundManipulator, Close, caught: null,
            KrCargoManager.hookIndicatorMaterialInstance);
    }
}
