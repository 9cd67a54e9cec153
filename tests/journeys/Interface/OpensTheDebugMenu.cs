using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.UI;
using static Kr.UI.KrUIScreen;

namespace Journeys;

/// <summary>A developer opens every page of the debug menu, by mouse and gamepad, and what is pressed there happens in the game.</summary>
public sealed class OpensTheDebugMenu : Journey
{
    private const int Select = 6;
    private const int RightShoulder = 5;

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
        ChangeTheCompany();
        ReadTheLog();
        TurnPagesByPad();
    }

    /// <summary>The button of the office, held down.</summary>
    private void OpenByMouse()
    {
        PointAt(Middle(KrUIHUDController.Instance!.ButtonCompanyMenu));
        Hold(KeyCode.MouseLeft, 1.3f);
        Arrive(ScreenType.DebugMissionHelper);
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

    private void TurnPagesByPad()
    {
        int pad = PlugInPad();
        Press(Gamepads.Code(pad, 0));
        Step();
        Press(Gamepads.Code(pad, Select));
        Steps(3);
        Release(Gamepads.Code(pad, Select));
        Steps(3);
        Release(Gamepads.Code(pad, 0));
        Arrive(ScreenType.DebugMissionHelper);
        Press(Gamepads.Code(pad, RightShoulder));
        Steps(3);
        Release(Gamepads.Code(pad, RightShoulder));
        Arrive(ScreenType.DebugGameHelper);
    }
}
