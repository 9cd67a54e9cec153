/*
 * Sets up open ground, two walls, an excavator and just some of the game's managers, without a
 * company or a site. Begin builds the scene, and Play waits for the managers, gets in and then
 * drives the same way with keys, a lever on the screen and a gamepad, comparing the metres. Work
 * does the same with the boom, LookAround takes a picture from each view, and KeepClear turns the
 * camera in a narrow place. The parts run in one scene and one after the other, so each starts
 * with the machine as the one before left it.
 */
using System.Numerics;
using Kr;
using Kr.Content;
using Kr.Content.Fleet;
using Kr.Engine;
using Kr.Events;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>An excavator is driven and its boom moved with keys, with controls on the screen and with a gamepad, and seen from all its views.</summary>
public sealed class HandsAndEyes : Journey
{
    private static readonly Vector3 start = new(0, 10, 0);

    private KrMachine machine = null!;
    private Slider lever = null!, boom = null!;

    private static KrCameraManager View => KrCameraManager.Instance;

    protected override void Begin()
    {
        // The ground lies at 10, with a pit at 2 beyond x = 20 and z = -15 and a bank that rises
        // from z = 30: at z = 35 it is 10 + 5 * 0.7 = 13.5, and it ends at 16.
        _ = new OpenGround(-2, 3, static (x, z) => x > 20 && z < -15 ? 2 : 10 + MathF.Max(0, MathF.Min(6, (z - 30) * 0.7f)));
        SceneObject.Find("Camera")!.DestroyNow(); // the game brings its own
        // KeepClear looks for ground on this layer and would miss cells on another.
        foreach (GroundCollider cell in Scenes.FindAll<GroundCollider>()) cell.Object.Layer = (int)KrLayer.DigableGround;
        AllMachines.Register();
        var game = new SceneObject("Game");
        game.Add<KrLayerManager>(m =>
        {
            m.machineLayers = KrLayerManager.Mask(KrLayer.M_CompIgnore, KrLayer.M_Comp, KrLayer.M_Body);
            m.cameraPositionCollision = KrLayerManager.Mask(KrLayer.Default);
            m.earth = KrLayerManager.Mask(KrLayer.DigableGround);
        });
        game.Add<KrMachineManager>(m => m.machineData = Catalogue.Create());
        game.Add<KrPositionManager>();
        game.Add<KrLocationManager>();
        game.Add<KrInputManager>(m => m.initOrder = 1);
        game.Add<KrCameraManager>(m => m.initOrder = 2);
        new SceneObject("Interface").Add<EventSystem>().Object.Add<KrStandaloneInput>();
        // This wall stands behind the start, in the way of a view from the back; the next one is
        // for KeepClear.
        OpenGround.Block(new(0, 10, -10), new(24, 6, 1));
        OpenGround.Block(new(-25, 10, 12), new(16, 6, 1));

        SceneObject screen = UiRect.Create("Screen");
        screen.Add<Canvas>();
        // The sign of x chooses the edge, 80 from the left or -80 from the right. One lever writes
        // both track axes, so the machine drives straight.
        lever = AddSlider(screen, 80, KrInputManager.InputData.AXIS_TRACK_LEFT, KrInputManager.InputData.AXIS_TRACK_RIGHT);
        boom = AddSlider(screen, -80, KrInputManager.InputData.AXIS_THUMBSTICKRIGHT_VERTICAL);
    }

    /// <summary>A lever at the left or right edge that writes axes, as the game's own controls do.</summary>
    private static Slider AddSlider(SceneObject screen, float x, params string[] axes)
    {
        SceneObject slot = UiRect.Create("Lever", screen), handle = UiRect.Create("Handle", slot);
        ((UiRect)slot.Transform).Pin(new(x > 0 ? 0 : 1, 0.5f), new(0.5f), new(x, 0), new(50, 300));
        slot.Add<Image>(image => image.Color = new(0, 0, 0, 0.4f));
        ((UiRect)handle.Transform).Pin(new(0.5f), new(0.5f), default, new(50, 50));
        handle.Add<Image>();
        return slot.Add<Slider>(slider =>
        {
            (slider.Direction, slider.Min, slider.Handle) = (SlideDirection.BottomToTop, -1, (UiRect)handle.Transform);
            slider.Changed.Add(value => { foreach (string axis in axes) KrInputManager.VirtualInput.SetAxis(axis, value); });
        });
    }

    protected override void Play()
    {
        Until(() => KrManagerBase.AllManagersInitialized, "the game is set up");
        GetIn();
        Pass(2);
        Picture("wall");

        float byKeys = Drive(() => Press(KeyCode.W), () => Release(KeyCode.W));
        Picture("chase");
        float byLever = Drive(() => Pull(lever, 1), () => Pull(lever, 0));
        int pad = PlugInPad();
        float byPad = Drive(() => Triggers(pad, 1), () => Triggers(pad, 0));
        Check(byKeys > 3, $"it drives ({byKeys} m)");
        CheckNear(byKeys, byLever, 0.4f, "the way by a lever on the screen");
        CheckNear(byKeys, byPad, 0.4f, "the way by gamepad");

        // The triggers are still pressed when the gamepad goes, so only its loss can stop the
        // machine.
        Triggers(pad, 1);
        Pass(2);
        Gamepads.Disconnect(pad);
        Pass(2);
        Check(MathF.Abs(machine.CurrentSpeed) < 0.1f, $"it stops when the gamepad is pulled out ({machine.CurrentSpeed} km/h)");
        pad = PlugInPad();
        Triggers(pad, 1);
        Pass(2);
        Check(machine.CurrentSpeed > 2, "it goes on when the gamepad is back");
        Triggers(pad, 0);
        Pass(2);
        Work(pad);
        LookAround();
        KeepClear();
    }

    private void GetIn()
    {
        // Does by hand what the start of a game would: the machine has to be the current one and
        // the state Game before the event and the activation.
        machine = Resources.Create("KrVehicles/Ostrin_E49_Excavator", start)!.Get<KrMachine>()!;
        machine.Init();
        KrMachineManager.Instance.machineHandler.currentMachine = machine;
        KrAdministration.CurrentState = KrAdministration.State.Game;
        KrEvents.GameStarted.Fire(null, new KrGameStartedArgs(true));
        machine.ActivateMachine();
    }

    /// <summary>Metres driven with full power for three seconds.</summary>
    private float Drive(Action begin, Action end)
    {
        Vector3 from = machine.GetPosition();
        begin();
        Pass(3);
        end();
        // The machine rolls out before the way is measured, so the next run starts at rest. Only Z
        // counts, as it faces that way, and the runs add up towards the bank.
        Pass(1.5f);
        return machine.GetPosition().Z - from.Z;
    }

    private void Triggers(int pad, float value)
    {
        // While the input manager doesn't take the controller as active, a button is tapped first
        // to make it the device in use.
        if (!KrInputManager.IsControllerActive) Tap(Gamepads.Code(pad, 3));
        Push(pad, 8, value);
        Push(pad, 9, value);
    }

    /// <summary>Drags the slider's handle with the mouse and holds it there.</summary>
    private void Pull(Slider slider, float value)
    {
        UiRect area = slider.UiRect;
        // A pull to anything but 0 leaves the button down, so it is let go before the handle is
        // grabbed anew. Each pull has to be followed by one to 0.
        Release(KeyCode.MouseLeft);
        // The slider goes from -1 to 1 and its area from 0 to its height: of 300, the value 0 is
        // at 150 and 1 at 300.
        PointAt(area.ToScreen(new(0, area.Local.Y + area.Local.Height * (slider.Value + 1) / 2)));
        Press(KeyCode.MouseLeft);
        // The press has to be seen on the handle before the pointer moves on, or there is nothing
        // to drag.
        Step();
        PointAt(area.ToScreen(new(0, area.Local.Y + area.Local.Height * (value + 1) / 2)));
        if (value == 0) Release(KeyCode.MouseLeft);
    }

    /// <summary>Moves the boom for a second with each device, up and down in turn.</summary>
    private void Work(int pad)
    {
        machine.SetMachineState(KrMachineState.Function1);
        Pass(1);
        KrMovementComponent part = machine.machineComponents.OfType<KrMovementComponent>().First(p => p.Name == "Boom");
        float byKeys = Move(() => Press(KeyCode.UpArrow), () => Release(KeyCode.UpArrow));
        // The lever goes down between two ways up, so the gamepad starts about where the keys did
        // and the boom stays off its limits.
        float byLever = Move(() => Pull(boom, -1), () => Pull(boom, 0));
        float byPad = Move(() => Push(pad, 4, -1), () => Push(pad, 4, 0));
        Check(byKeys > 0.1f, $"the boom rises ({byKeys})");
        CheckNear(-byKeys, byLever, 0.05f, "the boom's way down by a lever on the screen");
        CheckNear(byKeys, byPad, 0.05f, "the boom's way up by gamepad");

        float Move(Action begin, Action end)
        {
            float from = part.state;
            begin();
            Pass(1);
            end();
            // The boom comes to rest before its state is read, and what it still moves counts for
            // each device alike.
            Pass(1);
            return part.state - from;
        }
    }

    private void LookAround()
    {
        // The copy keeps the loop independent of what a change of the view does to the list.
        foreach (KrCameraTarget view in KrCameraManager.GetCameraTargets(KrMachineState.Undefined).ToArray())
        {
            KrCameraManager.SetCameraTarget(view, clearCurrentSelected: true);
            Pass(1.5f);
            // The picture is named by what follows the common start of the type's name, so a view
            // whose type has a shorter name would throw here.
            Picture(view.GetType().Name["KrCameraTarget".Length..].ToLowerInvariant());
        }
    }

    /// <summary>Between the wall and a bank of earth, the mouse turns the view once round the machine.</summary>
    private void KeepClear()
    {
        machine.SetMachineState(KrMachineState.Drive);
        KrCameraManager.SetCameraTarget(KrCameraManager.GetCameraTargets(KrMachineState.Drive)[0], clearCurrentSelected: true);
        // Work left the machine in another state and place. Here it stands at z = 22, between the
        // wall at z = 12 and the bank that begins at z = 30.
        machine.SetObject(new(-25, 10, 22), Turn.Euler(0, 180, 0), SetObjectParams.ResetStore, ResetObjectType.ResetDrive);
        Pass(2);
        Picture("bank");
        int inside = 0;
        for (int i = 0; i < 10; i++)
        {
            PointAt(new(200, 400));
            Press(KeyCode.MouseRight);
            Step();
            // A sweep has 50 points, from 200 to 984, and one more look after the release. The
            // button is up while the pointer jumps back to 200, so that the jump doesn't turn the
            // view back.
            for (int x = 200; x < 1000; x += 16) { PointAt(new(x, 400)); Look(); }
            Release(KeyCode.MouseRight);
            Look();
        }
        // In the pit the machine looks away from the edge at z = -15, which stands 8 above its
        // ground and behind it.
        machine.SetObject(new(35, 2, -22), Turn.Euler(0, 180, 0), SetObjectParams.ResetStore, ResetObjectType.ResetDrive);
        Pass(2);
        Picture("pit");
        Check(inside == 0, $"the camera is never inside the wall or the ground ({inside} frames)");

        void Look()
        {
            Vector3 eye = KrCameraManager.CurrentCamera!.Transform.Position;
            // A tiny sphere at the eye touches the walls, which are on Default, or the ground. The
            // machine's own layers are left out, so a view from within the cab doesn't count.
            if (Physics.CheckSphere(eye, 0.05f, KrLayerManager.Mask(KrLayer.Default, KrLayer.DigableGround))) inside++;
        }
    }
}
