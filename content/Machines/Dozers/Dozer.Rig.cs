using Kr.Content.Sounds;
using Kr.UI;

namespace Kr.Content.Machines;

// How bulldozers push and rip. Masses are those of one of 39 tonnes.
internal abstract partial class Dozer
{
    private const float UsualTonnes = 39;

    /// <summary>Degrees of the push arms. At the lowest the edge cuts a hand's breadth deep; carried, it clears a kerb.</summary>
    private const float LowestBlade = -3.2f, CarriedBlade = 7, HighestBlade = 15;

    public override KrMachine.MachineClass Class => KrMachine.MachineClass.Dozer;

    public override float SpeedAfterThreeSeconds => 8;

    internal override EngineKind? Engine => EngineSounds.Dozer;

    internal override SceneObject BuildTemplate()
    {
        var rig = new Rigging(this, Design.Size, UsualTonnes);
        SceneObject chassis = rig["Chassis"];
        rig.AddBody("Chassis", KrLayer.M_Body, 30.5f);
        FreeHull(chassis);
        KrTrackController tracks = rig.AddTracks(chassis, contact: 0.9434f);
        tracks.normalSpeed = 9;
        tracks.counterForceBrakeFactor = 0.65f;
        AddBlade(rig);
        AddRipper(rig, Teeth);
        rig.LookAtTool();
        rig.AddViews(chassis, 9);
        return rig.Finish<KrVehicle>(KrMachineDriveType.Track, chassis);
    }

    /// <summary>
    /// Ridges that the ripper has left pass below the hull. Only the tracks carry the machine: nobody would get it off a ridge again.
    /// </summary>
    private static void FreeHull(SceneObject chassis)
    {
        const float Low = 1;
        var hull = new SceneObject("Hull", chassis) { Layer = (int)KrLayer.GroundManipulator };
        foreach (BoxCollider box in chassis.Components.OfType<BoxCollider>().ToArray())
        {
            if (box.Center.Y - box.Size.Y / 2 > Low) continue;
            Vector3 center = box.Center, size = box.Size;
            hull.Add<BoxCollider>(made =>
            {
                made.Center = center;
                made.Size = size;
            });
            box.Destroy();
        }
    }

    private static void AddBlade(Rigging rig)
    {
        rig.AddBody("PushArms", KrLayer.GroundManipulator, 2.6f);
        KrMovementComponent lift = rig.Tips("PushArms", 10, LowestBlade, HighestBlade, part =>
        {
            part.LiftWhileDriving();
            part.iconType = KrUIVirtualInput.IconType.Blade_Up_Down;
            part.machineState = KrMachineState.Drive;
            part.maxSpeed = 0.16f;
            part.speedIncrease = 0.5f;
            part.ignoreRetractionState = true;
            part.setInitialState = true;
            part.initialState = (CarriedBlade - LowestBlade) / (HighestBlade - LowestBlade);
        });
        rig.AddBody("Blade", KrLayer.GroundManipulator, 4);
        KrMovementComponent tilt = rig.Rolls("Blade", 20, 8, part =>
        {
            part.Bucket();
            part.iconType = KrUIVirtualInput.IconType.Joint_Rotate_Left_Right;
            part.machineState = KrMachineState.Drive;
            part.maxSpeed = 0.08f;
            part.speedIncrease = 0.3f;
            part.ignoreRetractionState = true;
        });
        rig.AddBlade(lift, tilt);
    }

    /// <summary>The tooth belongs to the arm's body. Lifting the arm's front lowers it.</summary>
    internal static void AddRipper(Rigging rig, int teeth)
    {
        rig.AddBody("RipperArm", KrLayer.GroundManipulator, 1.9f); // ridges beside the furrows reach up to it
        rig.AddColliders(rig["Ripper"], KrLayer.GroundManipulator);
        KrMovementComponent arm = rig.Tips("RipperArm", 30, -32, 22, part =>
        {
            part.Ripper();
            part.machineState = KrMachineState.Drive;
            part.maxSpeed = 0.3f;
            part.ignoreRetractionState = true;
            part.setInitialState = true;
            part.initialState = 0;
        });
        rig.AddRipper(arm, teeth, (float)ToothSpacing(teeth) * rig.Size);
    }
}
