/*
 * Builds the world that the machine tests run in and gives them machines to try out. The
 * constructor resets the game loop, adds the managers and runs frames until they are ready;
 * Dispose puts the shared state back. Build assembles a machine from a chassis, colliders and
 * parts, and Excavator, Truck and Trailer call it with their own parts. A Part writes each call
 * that it gets into the static list Told, which TellFrame empties, fills with one frame and
 * returns. Time moves only when a test calls Frames or a helper that does.
 */
using System.Collections;
using System.Numerics;
using Kr;
using Kr.Core;
using Kr.Engine;
using Kr.Events;
using Kr.MachineSystem;
using Kr.UI;

namespace Game.Tests;

/// <summary>An empty world with a fleet manager, and small machines made of parts that note what happens to them.</summary>
public abstract class MachinesFixture : IDisposable
{
    /// <summary>What the parts were told, in order.</summary>
    protected static readonly List<string> Told = [];

    /// <summary>
    /// Made before the constructor's body runs, so it also records what the managers log while they
    /// start.
    /// </summary>
    protected readonly RecordedLog Logged = new();

    /// <summary>
    /// The numbers of the message windows that the game has asked for, in order. OnWindow fills it.
    /// </summary>
    protected readonly List<int> Messages = [];

    /// <summary>How far each achievement has come. None is ever reached.</summary>
    protected static Dictionary<KrAchievements, float> Achieved =>
        KrAchievementManager.Achievements.ToDictionary(static entry => entry.Key, static entry => entry.Value.currentValue);

    /// <summary>A homebase far off with two places, each for the rear end of a machine.</summary>
    protected readonly KrLocation Yard = new()
    {
        uid = "HomebaseEVO1",
        type = KrLocationType.Homebase,
        center = new(300, 10, 300),
        bounds = [new(280, 0, 280), new(280, 0, 320), new(320, 0, 320), new(320, 0, 280)],
        jumpPoints = [new(new(300, 10, 300), Quaternion.Identity), new(new(310, 10, 300), Quaternion.Identity)],
    };

    protected MachinesFixture()
    {
        // The loop and the settings are static, so whatever an earlier test left behind must go
        // before anything is added.
        GameLoop.Reset();
        Told.Clear();
        KrAdministration.CurrentState = KrAdministration.State.None;
        KrGameSettings.DataInstance = new();
        KrUIWindowController.Requested += OnWindow;
        new SceneObject("layers").Add<KrLayerManager>(m =>
            m.machineLayers = KrLayerManager.Mask(KrLayer.M_CompIgnore, KrLayer.M_Comp, KrLayer.M_Body));
        // Each machine number but the first gets an entry, so that Build finds data for whichever
        // machine a test asks for.
        new SceneObject("fleet").Add<KrMachineManager>(m =>
            m.machineData = [.. Enum.GetValues<KrMachine.MachineID>().Skip(1).Select(Entry)]);
        new SceneObject("places").Add<KrPositionManager>();
        new SceneObject("locations").Add<KrLocationManager>(m => m.initLocations = [Yard]);
        IdleManager.Add<KrBalancingManager>();
        IdleManager.Add<KrEconomyManager>();
        new SceneObject("achievements").Add<KrAchievementManager>(
            static m => m.possibleAchievements = [.. Enum.GetValues<KrAchievements>().Select(Unreachable)]);
        // The managers need some frames to start. The check after it stops a test here rather than
        // at some later and less clear point.
        Frames(30);
        Assert.True(KrManagerBase.AllManagersInitialized);

        static KrMachine.MachineData Entry(KrMachine.MachineID id) => new() { machineID = id };

        // The last target says what counts as fast.
        static KrAchievement Unreachable(KrAchievements id) =>
            new() { achievementID = id, levels = 2, targetValue = [float.MaxValue, 100] };
    }

    public virtual void Dispose()
    {
        // The event is static: without this the fixture would stay alive and go on hearing the
        // windows of later tests.
        KrUIWindowController.Requested -= OnWindow;
        KrAdministration.CurrentState = KrAdministration.State.None;
        KrGameSettings.DataInstance = new();
        Logged.Dispose();
        GameLoop.Reset();
        GC.SuppressFinalize(this);
    }

    private void OnWindow(KrUIWindowData data)
    {
        // Other windows pass unnoticed. A test that cares about them must listen to Requested
        // itself.
        if (data is KrUIMessageWindow.KrUIMessageWindowData) Messages.Add(data.windowID);
    }

    /// <summary>
    /// Each frame lasts exactly Clock.Step, so a test gives the same result on a slow computer as
    /// on a fast one. The lists in MachinesDispatchTests show one physics step for each frame.
    /// </summary>
    protected static void Frames(int count)
    {
        for (int i = 0; i < count; i++)
        {
            GameLoop.Frame(Clock.Step);
            GameLoop.EndFrame();
        }
    }

    /// <summary>Lets the game go on until nothing happens behind the loading screen any more.</summary>
    protected static void AwaitLoadingScreen()
    {
        // The loading may begin only in this frame. Without it the loop could find GameLoading
        // still false and end at once.
        Frames(1);
        // After 500 frames it returns even if the game is still loading, so the caller has to
        // check what it waited for.
        for (int i = 0; i < 500 && KrAdministration.GameLoading; i++) Frames(1);
    }

    /// <summary>What the parts are told in the next frame.</summary>
    protected static string[] TellFrame()
    {
        // Drops what was noted since the last call, such as changes of state. The result is a
        // copy, because the next call empties the list again.
        Told.Clear();
        Frames(1);
        return [.. Told];
    }

    protected static void Drive(KrMachine machine)
    {
        // Activating a machine does not by itself make it the player's, so it is also entered as
        // the current one. The frame at the end lets the change settle before a test looks.
        KrMachineManager.Instance.machineHandler.currentMachine = machine;
        machine.ActivateMachine();
        Frames(1);
    }

    /// <summary>The vehicle of a test machine: it only holds the main body and its numbers.</summary>
    protected sealed class Rolling : KrVehicleBase;

    /// <summary>A part that notes its calls under its object's name.</summary>
    protected class Part : KrMachineComponent
    {
        /// <summary>
        /// Thrown in each update for as long as it is set. Null lets the part work again.
        /// </summary>
        public Exception? Failure;

        public override void InitComponent() => Told.Add($"{Name} init");

        public override void UpdateComponent()
        {
            // Noted before the throw, so that a failing part still shows that it was called.
            Told.Add(Name);
            if (Failure is not null) throw Failure;
        }

        public override void FixedUpdateComponent() => Told.Add($"{Name} step");

        /// <summary>
        /// Gives entries such as "levers Drive &gt; Function1".
        /// </summary>
        public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState) =>
            Told.Add($"{Name} {lastState} > {newState}");

        public override void OnTransportModeChanged(bool enable) => Told.Add($"{Name} {(enable ? "loaded" : "free")}");
    }

    /// <summary>Overrides nothing itself.</summary>
    protected sealed class SpecialPart : Part;

    /// <summary>
    /// A part that can forbid a change of function or of machine. The two messages differ, so a
    /// test can tell which of the two was refused.
    /// </summary>
    protected sealed class Leg : KrMachineComponent, IKrPreventFunctionSwitch, IKrPreventMachineSwitch
    {
        /// <summary>
        /// One switch for all four questions below. It is false at first, so a leg allows
        /// everything until a test sets it.
        /// </summary>
        public bool Refuses;

        public string ErrorMessageFunctionSwitch => "lift the leg";

        public string ErrorMessageMachineSwitch => "the leg moves";

        public bool HasHighlightMesh => false;

        public MeshRenderer? HighlightMesh => null;

        public bool CanSwitchMode(KrMachineState targetState) => !Refuses;

        public bool CanEnterMachine() => !Refuses;

        public bool CanExitMachine() => !Refuses;

        public bool CanSwitchToMachine(KrMachine targetMachine) => !Refuses;
    }

    /// <summary>An audio part whose engine starts when the test says so.</summary>
    protected sealed class SlowStart : KrVehicleAudio
    {
        /// <summary>
        /// Set by the test to let the engine start. Until then the sound waits from frame to frame.
        /// </summary>
        public bool IsHeard;

        public override IEnumerator PlayEngineStartSound(Action callback)
        {
            while (!IsHeard) yield return null;
            // Reached once, on the first resumption after IsHeard was set, or at once if it was
            // set before the start.
            callback();
        }
    }

    /// <summary>
    /// Gives the part an object of its own below the parent, because a Part notes its calls under
    /// that object's name.
    /// </summary>
    protected static T Add<T>(SceneObject parent, string name, KrMachineState state, Action<T>? set = null)
        where T : KrMachineComponent, new() =>
        new SceneObject(name, parent).Add<T>(part =>
        {
            // The state comes first, so that the caller's own action may still change it.
            part.machineState = state;
            set?.Invoke(part);
        });

    /// <summary>Sets up a machine on a chassis of 6 × 2 m. More parts are added to the chassis.</summary>
    protected static T Build<T>(KrMachine.MachineID id, KrMachineDriveType drive, Action<T, SceneObject> addParts)
        where T : KrMachine, new()
    {
        var template = new Template(id.ToString(), () =>
        {
            var root = new SceneObject(id.ToString());
            var chassis = new SceneObject("chassis", root) { Layer = (int)KrLayer.M_CompIgnore };
            chassis.Add<Body>(body =>
            {
                body.Mass = 10;
                // There is no ground in this world. With gravity the machine would sink from frame
                // to frame and the distances would no longer hold.
                body.UseGravity = false;
            });
            chassis.Add<BoxCollider>(box =>
            {
                box.Size = new(2, 1, 6);
                box.Center = new(0, 1, 0);
            });
            // A stationary machine does not roll, so it gets no vehicle part.
            if (typeof(T) != typeof(KrStationary)) chassis.Add<Rolling>(part =>
            {
                part.machineState = KrMachineState.Active;
                part.componentOrder = 0;
            });
            // Wider and taller than the chassis and moved 0.5 m to the front: it reaches from -2.5
            // to 3.5 m along the machine, where the chassis goes from -3 to 3 m.
            BoxCollider trigger = new SceneObject("trigger", chassis).Add<BoxCollider>(
                box =>
                {
                    box.IsTrigger = true;
                    box.Size = new(2.5f, 3, 6);
                    box.Center = new(0, 1.5f, 0.5f);
                });
            // Added last, since it needs the trigger and hands the finished chassis to addParts.
            root.Add<T>(machine =>
            {
                machine.data.machineID = id;
                machine.driveType = drive;
                machine.machineTrigger = trigger;
                addParts(machine, chassis);
            });
            return root;
        });
        // The tests rely on this place: the first place in the yard is 353.55 m away, which is 250
        // m along X and 250 m along Z.
        T made = template.Create(new Vector3(50, 10, 50)).Get<T>()!;
        made.Init();
        return made;
    }

    /// <summary>Drives on tracks and digs: a boom with a body of its own on the chassis.</summary>
    protected static KrVehicle Excavator(Action<KrVehicle, SceneObject>? more = null) =>
        Build<KrVehicle>(KrMachine.MachineID.Ostrin_E49_Excavator, KrMachineDriveType.Track, (machine, chassis) =>
        {
            // Must stay the first Part, as tests fetch it with index 0. The caller's parts come
            // after the boom.
            Add<Part>(chassis, "levers", KrMachineState.Drive);
            Part boom = Add<Part>(chassis, "boom", KrMachineState.Function1, part => part.componentOrder = 30);
            // This body needs its own setting against gravity, that of the chassis does not cover
            // it.
            boom.Object.Add<Body>(body => body.UseGravity = false);
            boom.Transform.LocalPosition = new(0, 2, 1);
            more?.Invoke(machine, chassis);
        });

    /// <summary>What turns keys, sticks and gestures into views.</summary>
    protected static void AddInputAndCamera()
    {
        KrAdministration.CurrentState = KrAdministration.State.Game;
        new SceneObject("interface").Add<EventSystem>().Object.Add<KrStandaloneInput>();
        // The orders 1 and 2 let the input start before the camera.
        new SceneObject("input").Add<KrInputManager>(m => m.initOrder = 1);
        new SceneObject("camera").Add<KrCameraManager>(m => m.initOrder = 2);
        Frames(30);
        // Fired only after the 30 frames, when the managers added above have had time to start and
        // can hear it.
        KrEvents.GameStarted.Fire(null, new KrGameStartedArgs(true));
    }

    /// <summary>While this button is held, the sticks turn the camera.</summary>
    protected static void HoldCameraButton(bool isHeld)
    {
        if (isHeld) KrInputManager.VirtualInput.PressButton(KrInputManager.InputData.BUTTON_B);
        else KrInputManager.VirtualInput.ReleaseButton(KrInputManager.InputData.BUTTON_B);
        // Gives the game time to notice the button before the test goes on.
        Frames(2);
    }

    protected static KrVehicle Truck(Action<KrVehicle, SceneObject>? more = null) =>
        Build<KrVehicle>(KrMachine.MachineID.Ostrin_T66_Tractor, KrMachineDriveType.Wheel, (machine, chassis) =>
        {
            // Gives the truck a noting part in Drive, as the levers do for the excavator.
            Add<Part>(chassis, "wheel", KrMachineState.Drive);
            more?.Invoke(machine, chassis);
        });

    protected static KrTrailer Trailer(Action<KrTrailer, SceneObject>? more = null) =>
        Build<KrTrailer>(KrMachine.MachineID.KR_SemiTrailer_LowLoader, KrMachineDriveType.Wheel, (machine, chassis) =>
        {
            // Marked Passive like the plug in MachinesDispatchTests, which is not called on a
            // machine that is driven by itself.
            Add<Part>(chassis, "axle", KrMachineState.Drive, part => part.couplingState = KrCouplingState.Passive);
            more?.Invoke(machine, chassis);
        });
}
