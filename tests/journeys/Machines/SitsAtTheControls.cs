/*
 * Plays through the HUD with a simulated mouse and later a gamepad, and checks what the machine or
 * the interface makes of it. Play goes from an excavator that drives and digs to a truck and a
 * wheel loader, then to the lists, the hidden controls, the sizes and the gamepad. Hud and Machine
 * look up the present instance at each use, so they follow the change of machine after SitIn.
 * Machine and language carry over from step to step, which makes the order matter: the loader's
 * Look leaves English on for the steps after it.
 */
using System.Numerics;
using Kr;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;

namespace Journeys;

/// <summary>
/// The player drives and digs with nothing but the mouse on the HUD, and looks at it in both languages, in all sizes and with a gamepad.
/// </summary>
public sealed class SitsAtTheControls : Journey
{
    /// <summary>The gamepad's axis on which its D-pad is pressed up and down.</summary>
    private const int DPadUp = 6;

    private static KrUIHUDController Hud => KrUIHUDController.Instance!;

    private static KrMachine Machine => KrMachineManager.CurrentMachine!;

    protected override void Play()
    {
        TakeTheSeat();
        SitIn(KrMachine.MachineID.Ostrin_E49_Excavator);
        Machine.SetObject(Yard.Middle + new Vector3(37, 0.1f, 14), Turn.Euler(0, 90, 0), SetObjectParams.None, ResetObjectType.SetPosition);
        Until(() => Machine.IsStarted, "the engine runs");
        Look("excavator drives", "de", "en");
        DriveWithTheLevers();
        Click(Middle(Hud.buttonSwitchState));
        Until(() => Machine.currentMachineState == KrMachineState.Function1, "the excavator works");
        // Takes the pointer off the button, to the edge of the screen, before the next pictures.
        PointAt(Vector2.One);
        Look("excavator works", "de", "en");
        Dig();
        SitIn(KrMachine.MachineID.Velk_A40_ArticulatedTruck);
        Look("truck", "de");
        Until(() => Machine.IsStarted, "the engine runs");
        DriveWithThePedals();
        SitIn(KrMachine.MachineID.Ostrin_W50_WheelLoader);
        Look("loader", "en");
        ReadTheNames();
        LookThroughTheLists();
        HideTheControls();
        CheckAllSizes();
        TakeAGamepad();
    }

    /// <summary>Pulls a control from its middle and holds it, in pixels.</summary>
    private void Hold(Component control, Vector2 way, float seconds, Action? meanwhile = null)
    {
        // The pull goes in ten equal steps, 8.5 pixels each for (0, 85), so that the control sees
        // a drag and not a jump. meanwhile runs with the button still down, and the last Step lets
        // the release take effect.
        Vector2 from = Middle(control);
        PointAt(from);
        Press(KeyCode.MouseLeft);
        Step();
        for (int i = 1; i <= 10; i++) PointAt(from + way * (i / 10f));
        Pass(seconds);
        meanwhile?.Invoke();
        Release(KeyCode.MouseLeft);
        Step();
    }

    private static float Heading => Turn.ToEuler(Machine.MainTransform!.Rotation).Y;

    /// <summary>Straight out onto the field, and round to the right.</summary>
    private void DriveWithTheLevers()
    {
        Vector3 start = Machine.GetPosition();
        Hold(Hud.trackLeftSlider, new(0, 85), 11, () => Picture("excavator rolls"));
        Check(Machine.GetPosition().X > start.X + 12, $"the excavator has driven onto the field ({start} to {Machine.GetPosition()})");
        CheckNear(90, Heading, 6, "the heading after the straight way");
        Hold(Hud.trackRightSlider, new(110, 0), 2.5f);
        Check(Turn.Difference(90, Heading) > 10, $"the excavator has turned to the right (to {Heading}°)");
        Until(() => Machine.AbsCurrentSpeed < 0.05f, "the excavator stands");
    }

    private void Dig()
    {
        KrDiggingComponent bucket = Machine.GetInChildren<KrDiggingComponent>()!;
        var driver = new MouseExcavatorDriver(Machine, Step);
        driver.Reach(8.5f, 2.5f, -85);
        // Five places from 8.2 to 6.2 at the same height, while the last value goes from -85 to
        // -117, as the bucket is drawn towards the machine.
        for (int i = 0; i <= 4; i++) driver.Reach(8.2f - i * 0.5f, 1.2f, -85 - i * 8);
        Picture("excavator digs");
        driver.Reach(5.8f, 1.4f, -165);
        driver.Reach(6, 4, -165);
        Check(bucket.FillState > 0.3f, $"there is earth in the bucket ({bucket.FillState})");
        Picture("excavator lifts");
        // From -165 back to -95 and on to -20, which lets the earth fall out.
        driver.Reach(6.5f, 4, -95);
        driver.Reach(7, 4, -20);
        Until(() => bucket.FillState == 0, "the bucket is empty");
    }

    private void DriveWithThePedals()
    {
        Until(() => Machine.IsStarted, "the truck runs");
        Hold(Hud.vInputAccelerate, Vector2.Zero, 4, () =>
        {
            Check(Machine.CurrentSpeed > 5, $"the truck drives ({Machine.CurrentSpeed} km/h)");
            // Ten moves of 10 pixels take the pointer 100 pixels to the left with the pedal still
            // held, so one drag both drives and steers.
            for (int i = 0; i < 10; i++) PointAt(Mouse.Position - new Vector2(10, 0));
            Pass(1);
            Check(Input.GetAxis(KrInputManager.InputData.AXIS_STEER) < -0.5f, "the truck steers to the left");
            Picture("truck turns");
        });
        Hold(Hud.vInputBrake, Vector2.Zero, 1);
        // Nothing has touched the wheel since the accelerator was let go, so it must have returned
        // to the middle by itself.
        Check(Hud.steerSlider.slider.Value == 0, "the wheel is let go");
    }

    /// <summary>The mouse rests on a button.</summary>
    private void ReadTheNames()
    {
        foreach (var (control, name) in new (Component, string)[] { (Hud.buttonSwitchMachine, "machines' button"),
            (Hud.rightStick, "stick"), (Hud.vInputAccelerate, "pedal") })
        {
            PointAt(Middle(control));
            Pass(0.2f);
            See(name);
        }
    }

    private void LookThroughTheLists()
    {
        // The machines' list is closed with Escape, the views and the places with the HUD's own
        // keys for them.
        foreach (var (button, name, closer) in new[]
        {
            (Hud.buttonSwitchMachine, "machines", KeyCode.Escape), (Hud.buttonSwitchCamera, "views", KrUIHUDController.KeyViews),
            (Hud.buttonMap, "places", KrUIHUDController.KeyPlaces),
        })
        {
            Click(Middle(button));
            Check(KrUIWindowController.IsQuickSelectionActive(), $"the list of {name} is open");
            Pass(0.3f);
            See(name);
            Tap(closer);
            Check(!KrUIWindowController.IsQuickSelectionActive(), $"the list of {name} is closed");
            Pass(0.3f);
        }
    }

    private void HideTheControls()
    {
        Tap(KeyCode.F1);
        Pass(0.3f);
        Check(!Hud.vInputAccelerate.Object.ActiveSelf, "the controls are hidden");
        See("controls hidden");
        // The help switch has to be there to click while the other controls are hidden, as it is
        // the way back by mouse.
        Click(Middle(Hud.help.Switch));
        Check(Hud.vInputAccelerate.Object.ActiveSelf, "the controls are back");
    }

    /// <summary>A mission whose present step is two thirds done.</summary>
    private sealed class RunningMission : KrMission
    {
        public RunningMission() => State = KrMissionState.Active;
    }

    private static void StartMission()
    {
        KrMissionManager.Instance.currentMission = new SceneObject("Mission").Add<RunningMission>();
        Hud.UpdateMissionState();
        Hud.UpdateMissionProgress(0.4f, 0.64f);
    }

    /// <summary>The change stands beside the sum, as long as anybody looks.</summary>
    /// <summary>A fortune is an achievement, and with it comes the first level.</summary>
    private void CloseCelebration()
    {
        // The money from EarnMoney sets this off, so that has to be called before. Left open, the
        // window would stand over the HUD that is checked next.
        KrUILevelUpWindow window = KrUIWindowController.Instance.levelUpWindow;
        Until(() => window.IsOpen, "the first level is celebrated", 15);
        Tap(KeyCode.Return);
        Until(() => !window.IsOpen, "the window has gone", 2);
        Pass(10); // until the last banner has gone and the money has been counted
    }

    private static void EarnMoney()
    {
        // Set before the money changes, so that the delay already applies to this change and keeps
        // it in view during the long check of sizes.
        Hud.Object.GetInChildren<KrUIPlayerInfo>()!.initialDelay = 600;
        KrProfileManager.ActiveProfile.AdjustPlayerMoney(1_284_500);
    }

    /// <summary>Moves each control with the mouse, until the machine is told, and lets go.</summary>
    private void TryEachControl(HashSet<KrUIVirtualInput.InputElement> tried)
    {
        foreach (KrUIVirtualInput control in Hud.virtualInputRoot.GetAllInChildren<KrUIVirtualInput>())
        {
            // The caller passes the same set again and again, so a control that an earlier machine
            // showed is not tried twice.
            if (!tried.Add(control.inputElement)) continue;
            // Tells how far the machine's input has moved. A stick counts with the weaker of its
            // two axes, so both have to answer: 0.8 and 0.1 give 0.1 and fail. A control of an
            // unknown kind gives 0 and fails too.
            float Push() => control switch
            {
                KrUIVirtualThumbstick stick =>
                    MathF.Min(MathF.Abs(Input.GetAxis(stick.horizontalAxisName)), MathF.Abs(Input.GetAxis(stick.verticalAxisName))),
                KrUIVirtualSlider lever => MathF.Abs(Input.GetAxis(lever.axisName)),
                KrUIVirtualButton { inputType: KrUIVirtualButton.InputType.Button } button => Input.GetButton(button.buttonCode) ? 1 : 0,
                KrUIVirtualButton pedal => MathF.Abs(Input.GetAxis(pedal.axisName)),
                _ => 0,
            };
            // The diagonal pull moves both axes of a stick, and serves levers of either direction
            // as well.
            Hold(control, new(50, 50), 0.2f, () => Check(Push() > 0.2f, $"{control.inputElement} moves by mouse ({Push()})"));
            Check(Push() == 0, $"{control.inputElement} returns to rest ({Push()})");
        }
    }

    private static KrInputBehaviour Input => KrInputManager.VirtualInput;

    /// <summary>Whatever the player drives and however large the interface is, everything has its place.</summary>
    private void CheckAllSizes()
    {
        PointAt(Vector2.One);
        StartMission();
        EarnMoney();
        See("mission");
        CloseCelebration();
        var tried = new HashSet<KrUIVirtualInput.InputElement>();
        var faults = new List<string>();
        foreach (KrMachine machine in Scenes.FindAll<KrMachine>().Where(static m => m is KrVehicle).ToArray())
        {
            SitIn(machine.data.machineID);
            foreach (KrMachineState state in new[] { KrMachineState.Drive,
                KrMachineState.Function1 }.Where(state => (machine.availableStates & state) != 0))
            {
                machine.SetMachineState(state);
                // A crane gets the hook button and the horizontal slider switched on by hand, so
                // that they are there to be tried and measured.
                if (state == KrMachineState.Function1 && machine.data.machineClass == KrMachine.MachineClass.Crane)
                {
                    Hud.SetupSpecialActionButton(setActive: true, setEnabled: true, KrMachineCategory.Hook);
                    Hud.SetupHorizontalSlider(setActive: true, setEnabled: true);
                }
                // The machine or state before has left the size at 10; going back to 0 lets the
                // controls be tried at the same scale each time.
                KrUICanvasScaler.UIScaleFactor = 0;
                Steps(2);
                TryEachControl(tried);
                // Faults are gathered and not checked at once, so that one run covers the
                // machines, states and sizes; the final check lists the first 20.
                for (int size = 0; size <= 10; size++)
                {
                    KrUICanvasScaler.UIScaleFactor = size;
                    Steps(3);
                    faults.AddRange(HudCheck.FindFaults().Concat(HudCheck.FindSmallTexts(Hud.Object))
                        .Select(fault => $"{machine.data.machineID}, {machine.currentMachineState}, size {size}: {fault}"));
                }
                if (machine.data.machineID is KrMachine.MachineID.Ostrin_E49_Excavator or KrMachine.MachineID.BR_M60_MobileCrane)
                    See($"{machine.data.machineID} {state} size 10");
            }
        }
        KrUICanvasScaler.UIScaleFactor = 0;
        Steps(3);
        SitIn(KrMachine.MachineID.Velk_A40_ArticulatedTruck);
        // The slider model and the additional stick add to the controls counted towards the twelve
        // below. Afterwards the model is set to Buttons for the steps that follow.
        KrGameSettings.AccelerationModel = KrGameSettings.KrAccelerationModel.Slider;
        Hud.additionalStick!.SetActive(active: true, routeEnabled: true);
        TryEachControl(tried);
        KrGameSettings.AccelerationModel = KrGameSettings.KrAccelerationModel.Buttons;
        Check(tried.Count == 12, $"all controls were tried: {string.Join(' ', tried)}");
        Check(faults.Count == 0, string.Join('\n', faults.Take(20)));
    }

    private void TakeAGamepad()
    {
        SitIn(KrMachine.MachineID.Ostrin_W50_WheelLoader);
        PlugInPad();
        // A press on the pad makes it the device in use, which the check then asks for.
        Tap(Gamepads.Code(1, 0));
        Pass(0.5f);
        Check(EventSystem.Device == UsedDevice.Gamepad, "the gamepad is in use");
        See("gamepad");
        Push(1, DPadUp, 1);
        Push(1, DPadUp, 0);
        Pass(0.3f);
        Check(KrUIWindowController.IsQuickSelectionActive(), "the D-pad opens the places");
        See("places by gamepad");
        KrUIWindowController.CloseQuickSelection();
        ReadHintInACrane();
    }

    /// <summary>There the D-pad lifts the hook, and opens the list of machines only together with B.</summary>
    private void ReadHintInACrane()
    {
        KrUIText hint = Hud.Object.AddChild("Hint").Add<KrUIText>();
        hint.Content = KrUIText.ReplaceIconTag("{KEY.Machines}");
        // Measured in the wheel loader, where the hint does without B; in the crane the same hint
        // has to grow wider to name it.
        float alone = hint.PreferredWidth;
        SitIn(KrMachine.MachineID.BR_M60_MobileCrane);
        KrMachineManager.CurrentMachine!.SetMachineState(KrMachineState.Function1);
        Steps(2);
        Check(hint.PreferredWidth > alone, "a hint names B as well as soon as the machine needs the D-pad");
        hint.Object.Destroy();
    }

    private void Look(string name, params string[] languages)
    {
        // The last language in the list stays on after the loop.
        foreach (string language in languages)
        {
            KrTextManager.ChangeLanguage(new KrLanguage(language));
            Pass(0.5f);
            See($"{name} {language}");
        }
    }
}
