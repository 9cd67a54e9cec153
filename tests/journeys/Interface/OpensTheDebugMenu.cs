using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.UI;
using Kr.VisualFx;
using static Kr.UI.KrUIScreen;

namespace Journeys;

/// <summary>A developer opens every page of the debug menu, by mouse and gamepad, and what is pressed there happens in the game.</summary>
public sealed class OpensTheDebugMenu : Journey
{
    private const int A = 0, B = 1, RightShoulder = 5, Select = 6;

    private static readonly (string Tab, ScreenType Page)[] pages =
    [
        ("Progress", ScreenType.DebugGameHelper), ("Machines", ScreenType.DebugMachines), ("Cargo", ScreenType.DebugCargoHelper),
        ("Locations", ScreenType.DebugLocations), ("Options", ScreenType.DebugOptions), ("Tracking", ScreenType.DebugTrackingHelper),
        ("Display", ScreenType.DebugUITest),
    ];

    private static KrProfile Company => KrProfileManager.ActiveProfile;

    protected override void Begin()
    {
        LaunchOptions.Take(["--development"]);
        base.Begin();
    }

    protected override void Play()
    {
        TakeTheSeat();
        Pass(1);
        OpenByMouse();
        See("Missions");
        foreach (var (tab, page) in pages)
        {
            ClickOn(tab);
            Arrive(page);
            See(tab);
        }
        ChooseAFocusColour();
        ChangeTheCompany();
        TurnPagesByPad();
        ReadTheLog();
    }

    /// <summary>The button of the office, held down.</summary>
    private void OpenByMouse()
    {
        PointAt(Middle(KrUIHUDController.Instance!.ButtonCompanyMenu));
        Hold(KeyCode.MouseLeft, 1.3f);
        Arrive(ScreenType.DebugMissionHelper);
    }

    private void ChooseAFocusColour()
    {
        Click(Middle(Scenes.FindAll<KrUIDebugMenuColorChoser>(includeInactive: true).Single().fields[1].changeButton));
        Pass(0.2f);
        See("Colour");
        Check(Scenes.FindAll<KrUIDebugInfo>().Single().colorID.Content == "#01", "the colour's number is told");
    }

    private void ChangeTheCompany()
    {
        ClickOn("Progress");
        Arrive(ScreenType.DebugGameHelper);
        int before = Company.PlayerMoney;
        ClickOn("+ 250.000");
        Check(Company.PlayerMoney == before + 250_000, "the company has 250,000 more");
        DismissWindows(); // so much money is a success
        ClickOn("Close");
        Until(static () => !KrAdministration.GamePaused && !KrUIManager.ActiveMenu, "the game goes on");
    }

    private void ReadTheLog()
    {
        AllowError("A mistake made on purpose");
        Log.Error("A mistake made on purpose");
        OpenByMouse();
        ClickOn("Log");
        Until(static () => KrDebugConsoleUI.IsEnabled, "the log is open");
        Pass(0.3f);
        Picture("Log");
        KrDebugConsoleUI.DisableDebugConsoleUI();
    }

    /// <summary>The shoulder leads through all pages and back to the first; the stick and A use what is on them.</summary>
    private void TurnPagesByPad()
    {
        HeldPad = PlugInPad();
        Press(Gamepads.Code(HeldPad, A));
        Step();
        PressPad(Select);
        Release(Gamepads.Code(HeldPad, A));
        Arrive(ScreenType.DebugMissionHelper);
        See("Missions by gamepad");
        foreach (var (tab, page) in pages)
        {
            PressPad(RightShoulder);
            Arrive(page);
            if (page == ScreenType.DebugMachines) Picture($"{tab} by gamepad"); // scrolled to the present machine, away from the first
            else See($"{tab} by gamepad");
            if (page == ScreenType.DebugGameHelper) TakeMoneyByPad();
            if (page == ScreenType.DebugOptions) MarkTheMachineByPad();
        }
        PressPad(RightShoulder);
        Arrive(ScreenType.DebugMissionHelper);
        PressPad(B);
        Until(static () => !KrUIManager.ActiveMenu, "B closes the menu", 5);
        Pass(0.5f);
        Picture("Marked machine");
    }

    private void MarkTheMachineByPad()
    {
        Check(WalkTo("Meshes of the machine"), $"the stick comes to the machine's meshes, not only to {Chosen}");
        PressPad(A);
        Check(KrVisualFxSystem.Instance.machineHighlight!.IsHighlighted, "the machine is marked");
    }

    private void TakeMoneyByPad()
    {
        int before = Company.PlayerMoney;
        Check(WalkTo("+ 250.000"), $"the stick comes to the money, not only to {Chosen}");
        PressPad(A);
        Check(Company.PlayerMoney == before + 250_000, "the company has 250,000 more");
    }
}
