/*
 * Sets up a small running company for the fleet tests. The constructor listens for windows, picks
 * a profile slot, sets the money and starts the managers, with the machine manager last. Its
 * catalogue comes from Row, which also registers a factory that calls Build whenever a machine has
 * to be made. Tests then buy machines through Own, read their data through Entry, and follow the
 * talk with the player through Shown and Accept.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.UI;
using static Kr.MachineSystem.KrMachine;

namespace Game.Tests;

/// <summary>A company with 500.000, a homebase with three places for machines, and a small catalogue.</summary>
public abstract class FleetFixture : SaveFixture
{
    /// <summary>
    /// Two of these have a special part in the catalogue: Dozer costs one more than the starting
    /// money, and Unmade has a price but no registered resource.
    /// </summary>
    protected const MachineID Digger = MachineID.Ostrin_E49_Excavator, Loader = MachineID.Ostrin_W50_WheelLoader,
        Dozer = MachineID.Ostrin_Z80_Dozer, Truck = MachineID.DROVIK_VX_Tractor, Trailer = MachineID.KR_SemiTrailer_LowLoader,
        Crane = MachineID.BR_S10_TowerCrane, LentCar = MachineID.KR_SUV, Unmade = MachineID.KR_DebugCar;

    protected const string Home = "HomebaseEVO1";

    /// <summary>
    /// The bounds form a square from 470 to 530, and the places lie inside it at x 480, 500 and
    /// 520, all at z 480.
    /// </summary>
    protected readonly KrLocation Homebase = new()
    {
        uid = Home,
        type = KrLocationType.Homebase,
        center = new(500, 10, 500),
        checkRadius = 100,
        bounds = [new(470, 0, 470), new(470, 0, 530), new(530, 0, 530), new(530, 0, 470)],
        jumpPoints = [.. Enumerable.Range(0, 3).Select(i => new KrPoint(new(480 + 20 * i, 10, 480), Quaternion.Identity))],
    };

    protected FleetFixture()
    {
        // The event is static and outlives the test, so Dispose has to take the handler off again.
        // Otherwise windows of later tests would still reach this instance.
        KrUIWindowController.Requested += OnWindow;
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        // Passes the difference, so the result is 500.000 whatever the profile held: with 20.000
        // it adds 480.000.
        Profile.AdjustPlayerMoney(500_000 - Profile.PlayerMoney);
        StartManagers();
    }

    protected static KrMachineManager Fleet => KrMachineManager.Instance;

    /// <summary>What the player was told or asked.</summary>
    protected List<string> Shown { get; } = [];

    /// <summary>
    /// What happens when the player agrees to the latest question. It is null until the first one,
    /// and neither a plain message nor a call clears it, so an older answer can still be in here.
    /// </summary>
    protected Action? Accept { get; private set; }

    public override void Dispose()
    {
        KrUIWindowController.Requested -= OnWindow;
        base.Dispose();
    }

    private void OnWindow(KrUIWindowData data)
    {
        Shown.Add(data is KrUIConfirmWindow.KrUIConfirmWindowData ? "window" : "message");
        if (data is KrUIConfirmWindow.KrUIConfirmWindowData question) Accept = question.actionAccept;
    }

    private void StartManagers()
    {
        new SceneObject("layers").Add<KrLayerManager>();
        new SceneObject("ground").Add<Kr.Scene.Terrain.KrTerrainManager>();
        new SceneObject("places").Add<KrPositionManager>();
        new SceneObject("locations").Add<KrLocationManager>(m => m.initLocations = [Homebase]);
        KrEconomyManager.Instance.Wake();
        // The rows are made while the manager is being added, so the factories are registered
        // before the frames below run.
        new SceneObject("fleet").Add<KrMachineManager>(m => m.machineData =
        [
            Row(Digger, KrMachineType.Vehicle, 200_000), Row(Loader, KrMachineType.Vehicle, 100_000),
            Row(Dozer, KrMachineType.Vehicle, 500_001), Row(Truck, KrMachineType.Vehicle, 80_000),
            Row(Trailer, KrMachineType.Trailer, 40_000), Row(Crane, KrMachineType.Stationary, 60_000),
            Row(LentCar, KrMachineType.Vehicle, 10_000, isLent: true), Row(Unmade, KrMachineType.Vehicle, 10),
        ]);
        Frames(60);
        Assert.True(KrManagerBase.AllManagersInitialized);
    }

    private static MachineData Row(MachineID id, KrMachineType type, int price, bool isLent = false)
    {
        // Without a factory for Unmade, a test can ask for a machine that is listed but cannot be
        // loaded.
        if (id != Unmade) Resources.Register($"KrVehicles/{id}", () => Build(id, type));
        // The footprint repeats centre and size of the trigger box in Build. Change both together.
        return new()
        {
            machineID = id,
            type = type,
            price = price,
            locationBoundMachine = isLent,
            footprint = new(new Bounds(new(0, 1.5f, 0.5f), new(2.5f, 3, 6))),
        };
    }

    /// <summary>
    /// Puts together a machine as a root with a chassis below it. Body, collision box and trigger
    /// are common to the three kinds; then a stationary machine leaves early, and trailers and
    /// vehicles part ways at the hitch.
    /// </summary>
    private static SceneObject Build(MachineID id, KrMachineType type)
    {
        var root = new SceneObject(id.ToString());
        var chassis = new SceneObject("chassis", root) { Layer = (int)KrLayer.M_Body };
        chassis.Add<Body>(body =>
        {
            body.Mass = 10;
            // Without gravity a machine keeps the height at which a test puts it, even with
            // nothing below.
            body.UseGravity = false;
        });
        chassis.Add<BoxCollider>(box =>
        {
            box.Size = new(2, 1, 6);
            box.Center = new(0, 1, 0.5f);
        });
        BoxCollider trigger = new SceneObject("trigger", chassis).Add<BoxCollider>(
            box =>
            {
                box.IsTrigger = true;
                box.Size = new(2.5f, 3, 6);
                box.Center = new(0, 1.5f, 0.5f);
            });
        // Returns before the drive, menu, bed and hitch are added, so a stationary machine has
        // none of them.
        if (type == KrMachineType.Stationary)
        {
            KrStationaryController foot = chassis.Add<KrStationaryController>(part =>
            {
                part.machineState = KrMachineState.Always;
                part.centerOfMass = chassis.Transform;
            });
            root.Add<KrStationary>(machine =>
            {
                machine.stationaryController = foot;
                machine.machineTrigger = trigger;
                machine.driveType = KrMachineDriveType.Stationary;
            });
            return root;
        }
        chassis.Add<Rolling>(part => part.machineState = KrMachineState.Active);
        new SceneObject("menu", chassis).Add<KrMachineContextMenu>(part => part.machineState = KrMachineState.Always);
        if (type == KrMachineType.Trailer) AddDeck(chassis);
        new SceneObject("bed", chassis).Add<KrBulkCargoComponent>(part =>
        {
            part.machineState = KrMachineState.Active;
            part.canLoadMaterials = [Kr.Scene.Terrain.GroundType.GRAVEL_CARGO];
        });
        // The trailer carries its passive half in front at z 3, the vehicle its active half behind
        // at z -2.
        if (type == KrMachineType.Trailer)
        {
            Hitch<KrMachineCouplingPassive>(chassis, 3);
            root.Add<KrTrailer>(machine =>
            {
                machine.machineTrigger = trigger;
                machine.driveType = KrMachineDriveType.Wheel;
            });
        }
        else
        {
            Hitch<KrMachineCouplingActive>(chassis, -2);
            root.Add<KrVehicle>(machine =>
            {
                machine.machineTrigger = trigger;
                machine.driveType = KrMachineDriveType.Wheel;
            });
        }
        return root;
    }

    /// <summary>Two metres up. An excavator stands a metre before its middle.</summary>
    private static void AddDeck(SceneObject chassis)
    {
        var deck = new SceneObject("deck", chassis);
        deck.Transform.LocalPosition = new(0, 2, 0);
        // The box stands on the origin of the deck and is two metres high, so it covers the space
        // from 2 to 4 above the chassis.
        deck.Add<BoxCollider>(box =>
        {
            box.IsTrigger = true;
            box.Size = new(3, 2, 8);
            box.Center = new(0, 1, 0);
        });
        deck.Add<KrMachineTransportArea>(part =>
        {
            part.machineState = KrMachineState.Always;
            // Only the digger has a place here. The point is relative to the deck, so it turns and
            // moves with the trailer.
            part.transportPoints = [new(Digger, new KrPoint(new(0, 0, 1), Quaternion.Identity))];
        });
    }

    /// <summary>
    /// Adds one half of a coupling one metre above the chassis origin. Both halves get the same UID
    /// and are tied to the body of their own chassis.
    /// </summary>
    private static void Hitch<T>(SceneObject chassis, float z) where T : KrMachineCoupling, new()
    {
        var hitch = new SceneObject("hitch", chassis);
        hitch.Transform.LocalPosition = new(0, 1, z);
        hitch.Add<T>(part =>
        {
            part.machineState = KrMachineState.Active;
            part.componentUID = 1;
            part.correspondigRigidbody = chassis.Get<Body>();
        });
    }

    /// <summary>
    /// A drive that can be created and adds nothing to its base class.
    /// </summary>
    private sealed class Rolling : KrVehicleBase;

    /// <summary>Lets the game go on until nothing happens behind the loading screen any more.</summary>
    protected static void AwaitLoadingScreen()
    {
        // One frame goes by first, so that loading which was only just asked for can begin before
        // the flag is read. The loop gives up after 500 frames without failing, so the caller has
        // to check the result.
        Frames(1);
        for (int i = 0; i < 500 && KrAdministration.GameLoading; i++) Frames(1);
    }

    /// <summary>Buys machines and sits in the first.</summary>
    protected static void Own(params MachineID[] machines)
    {
        // Fails at once if a purchase is refused, for instance for lack of money. At least one ID
        // is needed, because the first is entered afterwards.
        foreach (MachineID id in machines)
        {
            Assert.True(Fleet.BuyVehicle(id, Home), $"{id} was not bought");
            Frames(1);
        }
        Fleet.SwitchMachineInstant(Fleet.GetMachine(machines[0])!);
        Frames(1);
    }

    /// <summary>
    /// Hands out the manager's own entry and not a copy: tests write to it and expect the game to
    /// follow.
    /// </summary>
    protected static MachineData Entry(MachineID id) => Fleet.GetMachineData(id);
}
