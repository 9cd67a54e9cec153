using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;

namespace Journeys;

/// <summary>
/// The map shows the real country from above: by mouse it is moved, zoomed and filtered, a group of machines is opened, the way to a place
/// is shown, a mission is looked at, and a machine is brought somewhere for money.
/// </summary>
public sealed class OpensTheMap : Journey
{
    private static KrUIMapController Map => KrUIMapController.Instance;

    private static KrCameraManager View => KrCameraManager.Instance;

    protected override bool IsInOpenWorld => true;

    protected override void Begin()
    {
        LaunchOptions.Take(["--development"]);
        base.Begin();
    }

    protected override void Play()
    {
        TakeTheSeatOfAnOldCompany();
        HoldTheMapButton();
        See("1 opened");
        Zoom(-6);
        See("2 high");
    }

    /// <summary>The first missions are done, so others are on offer, and no lesson is in the way.</summary>
    private void TakeTheSeatOfAnOldCompany()
    {
        AwaitCompanies();
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        KrProfileManager.ActiveProfile.profileName = "Test driver";
        ReachLevel(6);
        for (int i = 1; i <= 4; i++)
            KrProfileManager.ActiveProfile.IncreaseFinishedMission($"EVOI_GameStart_25x25_0{i}", 300, isTutorial: false);
        KrAdministration.Instance.LoadGameSceneAsync();
        AwaitSeat();
        Console.WriteLine($"seat {DateTime.Now:T}");
        Pass(2);
    }

    private void HoldTheMapButton()
    {
        PointAt(Middle(KrUIHUDController.Instance!.ButtonMap!));
        Hold(KeyCode.MouseLeft, 1.3f);
        Until(static () => KrAdministration.MapActive && Map.MapItems.Count > 0, "the map shows its icons", 5);
        PointAt(new(640, 300));
        Pass(1);
        Console.WriteLine($"{Camera.Main!.Count()} at {View.ZoomDistance}");
    }

    private void Zoom(float notches)
    {
        PointAt(new(640, 300));
        for (int i = 0; i < MathF.Abs(notches); i++)
        {
            Mouse.Scroll(new(0, MathF.Sign(notches)));
            Step();
        }
        Pass(1.5f);
    }
}
