using Kr.Content.Sounds;
using Kr.UI;

namespace Kr.Content.Machines;

// The blade in front, which the driver lowers while he drives: it levels what the bucket has left.
internal abstract partial class CompactExcavator
{
    /// <summary>Degrees of its arms: cutting, on the road, and highest.</summary>
    private const float LowestBlade = -5;
    private const float CarriedBlade = 20;
    private const float HighestBlade = 26;

    internal override EngineKind? Engine => EngineSounds.Compact;

    /// <summary>Its cab is as high as a big one's, so the driver stands nearly as far away.</summary>
    private protected override float UsualView => 15.5f;

    /// <summary>Further round and steeper than for big ones: the cab, half as wide as the machine, would hide the bucket.</summary>
    private protected override KrCameraTargetOrbitStatic AddWorkView(Rigging rig) => rig.LookAtWork(12, fromSide: 58, tilt: 32);

    /// <summary>Light as it is, it must get out of its own hole: the shoes of its tracks bite into earth.</summary>
    private const float BitingGrip = 1.3f;

    private protected override void AddMore(Rigging rig)
    {
        foreach (Wheel wheel in rig.Root.GetAllInChildren<Wheel>()) wheel.ForwardGrip = BitingGrip;
        rig.AddColliders(rig["Belly"], KrLayer.GroundManipulator);
        rig.AddBody("BladeArms", KrLayer.GroundManipulator, 2.5f);
        KrMovementComponent lift = rig.Tips("BladeArms", 50, LowestBlade, HighestBlade, part =>
        {
            part.LiftWhileDriving();
            part.iconType = KrUIVirtualInput.IconType.Blade_Up_Down;
            part.machineState = KrMachineState.Drive;
            part.maxSpeed = 0.3f;
            part.speedIncrease = 0.5f;
            part.ignoreRetractionState = true;
        });
        rig.AddEdge(lift);
    }
}
