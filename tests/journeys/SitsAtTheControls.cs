/*
 * Operates the HUD with a simulated mouse and checks the texts in the pictures it takes. Play goes
 * from excavator to truck to loader, and the order matters: the excavator must be switched to work
 * before its sticks are pulled, and each Look seats the player in the machine that the next step
 * uses. Pictures go to disk first, and CheckTexts reads them back from there.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;

namespace Journeys;

/// <summary>The player looks at the HUD of three machines in both languages, and works with nothing but the mouse on it.</summary>
public sealed class SitsAtTheControls : Journey
{
    private static KrUIHUDController Hud => KrUIHUDController.Instance!;

    /// <summary>
    /// Read anew at each use, so it follows a switch of machines.
    /// </summary>
    private static KrMachine Machine => KrMachineManager.CurrentMachine!;

    protected override void Play()
    {
        TakeTheSeat();
        Pass(1);
        Look(KrMachine.MachineID.Ostrin_E49_Excavator, "excavator drives");
        Click(Middle(Hud.buttonSwitchState));
        Until(() => Machine.currentMachineState == KrMachineState.Function1, "the excavator works");
        Look(KrMachine.MachineID.Ostrin_E49_Excavator, "excavator works");
        DigWithTheSticks();
        Look(KrMachine.MachineID.Velk_A40_ArticulatedTruck, "truck");
        DriveWithThePedals();
        Look(KrMachine.MachineID.Ostrin_W50_WheelLoader, "loader");
        LookThroughTheLists();
        EnlargeAll();
        TakeAGamepad();
    }

    /// <summary>Pulls a stick and holds it.</summary>
    private void Hold(Component control, Vector2 way, float seconds, Action? meanwhile = null)
    {
        Vector2 from = Middle(control);
        PointAt(from);
        Press(KeyCode.MouseLeft);
        Step();
        // The pointer is dragged in ten equal parts: a way of (65, 0) moves it by 6.5 each time. A
        // way of zero leaves it in place, which is how the pedals are simply pressed.
        for (int i = 1; i <= 10; i++) PointAt(from + way * (i / 10f));
        Pass(seconds);
        // Runs while the button is still down, so checks and pictures see the control in use.
        meanwhile?.Invoke();
        Release(KeyCode.MouseLeft);
        Step();
    }

    private void DigWithTheSticks()
    {
        foreach (var (stick, way, part) in new[]
        {
            (Hud.leftStick, new Vector2(65, 0), "House"), (Hud.leftStick, new(0, 65), "Stick"), (Hud.rightStick, new(0, 65), "Boom"), (Hud.rightStick, new(65, 0), "Bucket"),
        })
        {
            // Find gives null if no part has this name, and the next line would then throw.
            KrMovementComponent moved = Machine.Object.GetAllInChildren<KrMovementComponent>().Find(p => p.Object.Name == part)!;
            float before = moved.state;
            Hold(stick, way, 1, () => { if (part == "Boom") Picture("boom rises"); });
            // The size of the change counts, not its direction; 0.02 is the least that passes as a
            // movement.
            Check(MathF.Abs(moved.state - before) > 0.02f, $"{part} has moved ({before} to {moved.state})");
            float after = moved.state;
            Pass(1);
            Until(() => moved.state == (after = moved.state), $"{part} rests");
        }
    }

    private void DriveWithThePedals()
    {
        Hold(Hud.vInputAccelerate, Vector2.Zero, 2.5f, () =>
        {
            Check(Machine.CurrentSpeed > 5, $"the truck drives ({Machine.CurrentSpeed} km/h)");
            Picture("truck drives");
        });
        Hold(Hud.vInputBrake, Vector2.Zero, 1);
    }

    private void LookThroughTheLists()
    {
        foreach (var (button, name) in new[] { (Hud.buttonSwitchMachine, "machines"), (Hud.buttonSwitchCamera, "views"), (Hud.buttonMap, "places") })
        {
            Click(Middle(button));
            Check(KrUIWindowController.IsQuickSelectionActive(), $"the list of {name} is open");
            Pass(0.3f);
            Picture(name);
            CheckTexts(name);
            // Each list is closed, and checked to be, before the next button is clicked.
            Tap(KeyCode.Escape);
            Check(!KrUIWindowController.IsQuickSelectionActive(), $"the list of {name} is closed");
            Pass(0.3f);
        }
    }

    private void EnlargeAll()
    {
        foreach (int size in new[] { 3, 10 })
        {
            KrUICanvasScaler.UIScaleFactor = size;
            Pass(0.3f);
            Picture($"size {size}");
            CheckTexts($"size {size}");
        }
        // Set back so that the gamepad picture isn't taken at size 10.
        KrUICanvasScaler.UIScaleFactor = 0;
    }

    private void TakeAGamepad()
    {
        PlugInPad();
        // The device is checked only after a button was tapped, not merely after plugging in.
        Tap(Gamepads.Code(1, 0));
        Pass(0.5f);
        Check(EventSystem.Device == UsedDevice.Gamepad, "the gamepad is in use");
        Picture("gamepad");
        CheckTexts("gamepad");
    }

    private void CheckTexts(string picture)
    {
        // Needs a Picture of the same name before it, because the file is found by the journey's
        // name and this one.
        List<string> faults = TextCheck.Run(Sprite.FromFile(Path.Combine(Harness.OutFolder, $"{Name}-{picture}.png")));
        Check(faults.Count == 0, $"{picture}: {string.Join('\n', faults)}");
    }

    private void Look(KrMachine.MachineID id, string name)
    {
        KrMachine machine = KrMachineManager.Instance.GetMachine(id)!;
        // The second look at the excavator finds it already current and skips the switch, so it
        // stays in its working state.
        if (machine != Machine) KrMachineManager.Instance.SwitchMachineInstant(machine);
        // English comes last and stays on for the steps that follow, such as the lists.
        foreach (string language in new[] { "de", "en" })
        {
            KrTextManager.ChangeLanguage(new KrLanguage(language));
            Pass(0.5f);
            Picture($"{name} {language}");
            CheckTexts($"{name} {language}");
        }
    }
}
