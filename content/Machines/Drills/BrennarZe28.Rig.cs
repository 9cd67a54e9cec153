/*
 * Turns the model's parts into a working machine: bodies with weight, joints that move them, and
 * the components for casings, drilling, folding and cameras. BuildTemplate runs the steps in
 * order, and each joint it gets back is handed to later ones: the mast to the hook, the drive and
 * the swing to the clamp, the drive, auger and clamp to the drill. Swing, drive and auger are
 * worked by the player, while mast and top have no stick and are moved by the folding. State 0 of
 * a joint is the pose in which the model is drawn.
 */
using Kr.Content.Sounds;
using Kr.Localization;
using static Kr.KrInputManager;
using static Kr.UI.KrUIVirtualInput;

namespace Kr.Content.Machines;

// How the rig swings, drills, lifts its casings, and folds up for the road.
internal sealed partial class BrennarZe28
{
    /// <summary>
    /// The drive is drawn 3.10 + 3.05 = 6.15 m over the ground and its bell reaches 0.10 lower, so
    /// at the end of this way the mouth is 5 cm above level ground. Its sledge then ends at -2.0 on
    /// the mast, just short of the rails' end at -2.08.
    /// </summary>
    private const float DriveWay = 6; // metres that the drive goes down the mast
    /// <summary>
    /// Added to the way of the drive: the tip starts 6.15 - 1.95 = 4.20 m over the ground and can
    /// go down by 6 + 4.75 = 10.75, which is 6.55 m deep on level ground.
    /// </summary>
    private const float AugerWay = 4.75f; // metres that the auger goes below the drive
    /// <summary>
    /// The upper half begins at 6.5, so it comes to rest at -2.1, 10 cm above the lower half's foot
    /// at -2.2. A longer way would push it out at the bottom.
    /// </summary>
    private const float TopWay = 8.6f; // metres that the mast's upper half goes into the lower

    /// <summary>Metres from which all of the rig is seen, and from which its work is.</summary>
    private const float WholeView = 29, CloseView = 15.5f;

    private const KrMachineCategoryRank Lifts = KrMachineCategoryRank.Rank1 | KrMachineCategoryRank.Rank2 | KrMachineCategoryRank.Rank3;

    /// <summary>Numbers of its parts, as saved games and missions know them.</summary>
    public const int Swing = 10, MastPart = 20, TopPart = 21, DrivePart = 30, AugerPart = 31, HookPart = 40, Clamp = 50, Folding = 60;

    internal override EngineKind? Engine => EngineSounds.Dozer;

    /// <summary>
    /// The order matters: a joint must exist before the hook, clamp, drill or folding that takes
    /// it, and Finish closes the work.
    /// </summary>
    internal override SceneObject BuildTemplate()
    {
        // The bodies added below share out these 74 tonnes: 26 + 33 + 8 + 2 + 3 + 2. The catalogue
        // row says 74 as well, so keep the three in step.
        var rig = new Rigging(this, size: 1, usualTonnes: 74);
        SceneObject tracks = rig["Tracks"];
        rig.AddBody("Tracks", KrLayer.M_Body, 26);
        rig.AddTracks(tracks, contact: 0.907f, inwards: 0.1f);
        rig.AddBody("House", KrLayer.M_CompIgnore, 33);
        KrMovementComponent house = rig.Swings("House", Swing, part =>
        {
            part.Swing();
            part.maxSpeed = 0.35f;
            part.speedIncrease = 0.2f;
            part.ignoreRetractionState = true;
        });
        KrMovementComponent mast = AddMast(rig), top = AddTop(rig), drive = AddDrive(rig), auger = AddAuger(rig);
        KrHookComponent hook = rig.AddHook(new Hooks.Winch(Lifts, Height: 16, Longest: 17.5f, Speed: 1), HookPart, leaning: mast.Object);
        KrDrillingPipeConnecterComponent clamp = AddClamp(rig, drive, house);
        AddDrilling(rig, drive, auger, clamp);
        AddFolding(rig, hook, mast, top);
        AddViews(rig, tracks);
        // Named from the mast outwards, each part hanging from the one before it.
        return rig.Finish<KrVehicle>(KrMachineDriveType.Track, tracks, machine =>
            machine.transformChains = rig.Chain("Mast", "MastTop", "Rotary", "Auger"));
    }

    private static KrMovementComponent AddMast(Rigging rig)
    {
        rig.AddSluggishBody("Mast", 8, 90);
        // From 0, upright as drawn, to 90 degrees, lying back over the house.
        return rig.Tips("Mast", MastPart, 0, 90, part =>
        {
            FoldsAway(part);
            part.maxSpeed = 0.13f;
            part.speedIncrease = 0.08f;
        });
    }

    private static KrMovementComponent AddTop(Rigging rig)
    {
        rig.AddSluggishBody("MastTop", 2, 50);
        return rig.Slides("MastTop", TopPart, -Vector3.UnitY, TopWay, part =>
        {
            FoldsAway(part);
            part.maxSpeed = 0.8f;
            part.speedIncrease = 0.5f;
        });
    }

    /// <summary>In state 1 the part lies as it travels.</summary>
    private static void FoldsAway(KrMovementComponent part)
    {
        // Takes the place of the stick that other joints get through Set or Swing. What moves the
        // part is the folding, which lists mast and top in movComps.
        part.MovesByItself();
        part.ignoreRetractionState = true;
        part.setInitialState = part.setTransportationState = true;
        part.transportationState = 1;
        part.limitLerpRange = 0.06f;
    }

    private static KrMovementComponent AddDrive(Rigging rig)
    {
        rig.AddSluggishBody("Rotary", 3, 40);
        // The part's forward axis points down the mast because AddDrill turned it by -90 degrees,
        // so Z is down here, while the mast's top, which is not turned, needs -Y. The auger
        // inherits the turn.
        return rig.Slides("Rotary", DrivePart, Vector3.UnitZ, DriveWay, part =>
        {
            part.Set(InputData.AXIS_THUMBSTICKRIGHT_VERTICAL, InputData.AXIS_THUMBSTICKRIGHT_VERTICAL, IconType.DrillingRig_Up_Down);
            Lowers(part, speed: 0.8f);
        });
    }

    private static KrMovementComponent AddAuger(Rigging rig)
    {
        rig.AddSluggishBody("Auger", 2, 30);
        return rig.Slides("Auger", AugerPart, Vector3.UnitZ, AugerWay, part =>
        {
            part.Set(InputData.AXIS_THUMBSTICKLEFT_VERTICAL, InputData.AXIS_THUMBSTICKLEFT_VERTICAL, IconType.DrillingJoint_Up_Down);
            Lowers(part, speed: 1);
        });
    }

    /// <summary>The stick is pulled to lower the part. Slowed down by the ground, it gathers speed again at once.</summary>
    private static void Lowers(KrMovementComponent part, float speed)
    {
        // Drive and auger share this set-up and differ only in speed, so a change here is felt in
        // both sticks.
        part.flipInput = true;
        part.maxSpeed = speed;
        part.speedIncrease = 3.5f;
        part.speedDecrease = 5;
        part.limitLerpRange = 0.05f;
        part.ignoreRetractionState = true;
        part.setInitialState = part.setTransportationState = true;
    }

    private static KrDrillingPipeConnecterComponent AddClamp(Rigging rig, KrMovementComponent drive, KrMovementComponent house)
    {
        SceneObject place = rig.AddAt("Clamp");
        // One place carries two components for different states: the guide works while driving,
        // the clamp while drilling. As the place is part of the drive, it goes up and down with
        // it.
        place.Add<KrDrillingPipeIndicatorComponent>(static guide =>
        {
            guide.machineState = KrMachineState.Drive;
            guide.componentOrder = 61;
        });
        return place.Add<KrDrillingPipeConnecterComponent>(clamp =>
        {
            clamp.machineState = KrMachineState.Function1;
            clamp.componentOrder = 62;
            clamp.componentUID = Clamp;
            clamp.mcDrillingCylinder = drive;
            clamp.blockComponents = [house];
            clamp.AddClamping();
        });
    }

    private static void AddDrilling(
        Rigging rig, KrMovementComponent drive, KrMovementComponent auger, KrDrillingPipeConnecterComponent clamp)
    {
        // The hole is given twice, in texels of the ground and in metres, and both should be
        // changed together. At 0.67 it is wider than the screw (0.45) and the drive's bell with
        // its ring (0.642).
        const int HoleInTexels = 5;
        const float HoleRadius = 0.67f;
        SceneObject screw = rig["Screw"];
        (_, Mark tip) = rig.Place("Tip");
        // Made before the drill, which needs it both to unload and as the place of its fill
        // indicator.
        KrUnloadComponent outlet = AugerEarth.AddOutlet(rig.AddAt("Outlet"), order: 65);
        KrDrillingComponent made = screw.Add<KrDrillingComponent>(drill =>
        {
            drill.machineState = KrMachineState.Function1;
            drill.componentOrder = 64;
            drill.rotationSpeed = 90;
            drill.slowDownOnHit = 0.4f;
            drill.movementCompDrillingAuger = auger;
            drill.movementCompDrillingRotary = drive;
            drill.KellyDrillingRotaryCylinder = rig["Kelly"].Transform;
            drill.drillingPipeConnecter = clamp;
            drill.terrainCheckPosition = tip.Middle;
            drill.augerSize = HoleInTexels;
            drill.distance = HoleRadius;
            drill.unloadComponent = outlet;
            drill.fillStateIndicatorPosition = outlet.Transform;
            drill.highlightMesh = screw.Get<MeshRenderer>();
            drill.AddBoring();
        });
        // Needs the finished drill, so it comes after it. Earth is the area marked round the
        // screw's blades.
        AugerEarth.Show(screw, made, rig.Place("Earth").Mark);
    }

    /// <summary>On the road the mast lies on the house, without its ropes and the Kelly bar.</summary>
    private static void AddFolding(Rigging rig, KrHookComponent hook, KrMovementComponent mast, KrMovementComponent top)
    {
        // These must be names given in BuildModel and AddDrill, and each needs a MeshRenderer: the
        // lookup below asserts that one is there and does not check.
        string[] stowed = ["Kelly", "Auger", "Screw", "KellyRope", "WinchRope"];
        rig["House"].Add<KrPrepareMachineTransportComponent>(fold =>
        {
            fold.machineState = KrMachineState.Function1;
            fold.componentOrder = 80;
            fold.componentUID = Folding;
            // Both run towards state 1, which FoldsAway has set as the pose for transport.
            fold.movComps = [new(mast, KrPrepareMachineTransportComponent.Direction.Positive),
                new(top, KrPrepareMachineTransportComponent.Direction.Positive)];
            fold.toggleMeshRenderer =
                [.. stowed.Select(name => rig[name].Get<MeshRenderer>()!),
                    .. hook.Object.GetAllInChildren<MeshRenderer>(includeInactive: true)];
            // Searched from the root and with inactive objects included, so that ropes switched
            // off at this moment are in the list too.
            fold.toggleRopes = [.. rig.Root.GetAllInChildren<KrRopeComponent>(includeInactive: true)];
        });
    }

    private static void AddViews(Rigging rig, SceneObject tracks)
    {
        rig.AddViews(tracks, WholeView);
        // The camera is made first and then given a name that tells it from the view of the whole
        // rig.
        rig.LookAtWork(CloseView, fromSide: -58, tilt: 33).cameraName = KrText.CameraTargetDrill;
        rig.LookAround(KrMachineState.Function1, "RigView", WholeView);
        rig.LookOut(KrMachineState.Function1, tracks, tilt: 2);
    }
}
