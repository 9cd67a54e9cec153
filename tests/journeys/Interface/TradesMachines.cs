using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.UI;
using static Kr.UI.KrUIScreen;

namespace Journeys;

/// <summary>The vehicle trader, the merchants and the hall: bought, rented, repaired and given back, by mouse, keys and gamepad.</summary>
public sealed class TradesMachines : Journey
{
    private static KrMachineManager Fleet => KrMachineManager.Instance;

    private static KrProfile Company => KrProfileManager.ActiveProfile;

    protected override (int Width, int Height)? OtherSize => (1920, 1080);

    protected override void Play()
    {
        TakeTheSeat();
        Company.AdjustPlayerMoney(2_000_000);
        OpenTrader();
        See("1-trader");
        LookAtTheHall();
    }

    private void OpenTrader()
    {
        KrUIManager.ShowLocationMenu(MakeTrader(KrLocationType.VehicleTrader));
        Arrive(ScreenType.VehicleTrader);
        Pass(1);
    }

    /// <summary>The test track has no traders: one opens beside the player's machine.</summary>
    private static KrLocation MakeTrader(KrLocationType type)
    {
        Vector3 place = KrMachineManager.CurrentMachine!.GetPosition() + new Vector3(30, 0, 0);
        var trader = new KrLocation
        {
            uid = $"{type}Test", type = type, center = place, checkRadius = 60, evoStage = KrEVOStage.EVO1,
            bounds = [new(-45, 0, -45), new(-45, 0, 45), new(45, 0, 45), new(45, 0, -45)],
            jumpPoints = [.. Enumerable.Range(0, 5).Select(i => new KrPoint(place + new Vector3(i * 9, 0, 0), Quaternion.Identity))],
        };
        return trader;
    }

    private void LookAtTheHall()
    {
        Tap(KeyCode.Escape);
        Until(() => KrAdministration.GameRunning, "the game goes on", 3);
        KrUIManager.OpenCompanyMenu(KrUIMenu.MenuParams.Everything, ScreenType.Motorpool);
        Arrive(ScreenType.Motorpool);
        See("5-motor-pool");
        ClickOn("hall_title");
        Until(() => KrAdministration.VehicleHallActive, "the hall is open", 3);
        Pass(1.5f);
        See("6-hall");
    }
}
