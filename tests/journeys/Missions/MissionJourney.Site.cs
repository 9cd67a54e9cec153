using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;

namespace Journeys;

// Ways to the mission's site and about it. Places on it are metres from its middle, to the right and away from the street.
public abstract partial class MissionJourney
{
    /// <summary>Metres from a site's middle to the street before it.</summary>
    private const float ToStreet = 19;

    protected static Vector3 OnSite(float right, float ahead) => Mission!.Transform.ToWorldPoint(new(right, 0, ahead));

    /// <summary>Degrees of the way that leads from the street into the site.</summary>
    protected static float Inwards => Degrees(Mission!.Transform.Forward.OnMap());

    /// <summary>Comes along the roads and drives into the site, until the machine's middle is over a place.</summary>
    /// <param name="isBackwards">It turns in the street, and looks back there in the end.</param>
    protected void DriveIn(float right, float ahead, bool isBackwards = false)
    {
        float heading = Inwards + (isBackwards ? 180 : 0);
        bool hasRoom = true;
        EnterFrom(right, "the machine stands on the site", () =>
        {
            var driver = new YardDriver(KrMachineManager.CurrentMachine!, Step);
            if (!hasRoom) return TurnOnSite(driver, right, ahead, isBackwards);
            hasRoom = false;
            driver.TurnTo(heading);
            return driver.Go(OnSite(right, ahead), heading, speed: 7, seconds: 60);
        });
    }

    /// <summary>Where the street is too narrow it turns on the site, and goes to and fro until it has come to its line.</summary>
    private bool TurnOnSite(YardDriver driver, float right, float ahead, bool isBackwards)
    {
        float heading = Inwards + (isBackwards ? 180 : 0);
        driver.TurnTo(Inwards);
        driver.Go(OnSite(0, 0), Inwards, speed: 7);
        driver.TurnTo(heading);
        return driver.GoOnLine(OnSite(right, ahead), heading, runUp: 8, speed: 7);
    }

    private static bool IsOnSite
    {
        get
        {
            if (!Mission || !Mission.site) return false;
            Vector3 at = Mission.Transform.ToLocalPoint(KrMachineManager.CurrentMachine!.GetPosition());
            return MathF.Abs(at.X) < Mission.site.xLength / 2f && MathF.Abs(at.Z) < Mission.site.zLength / 2f;
        }
    }

    /// <summary>Comes to the site from the street, and comes again where traffic was in the way.</summary>
    /// <param name="enter">Gives whether it went well.</param>
    private void EnterFrom(float right, string goal, Func<bool> enter)
    {
        const int MostTries = 3;
        bool isThere = false;
        for (int i = 0; i < MostTries && !isThere; i++)
        {
            if (!IsOnSite)
            {
                Vector2 street = OnSite(i == 0 ? right : 0, -ToStreet).OnMap();
                TurnTowards(street);
                Drive(static () => false, 300, street);
            }
            isThere = enter();
            if (isThere) break;
            LookFromAbove($"not on the site {i + 1}");
            PutBackOntoTheRoad(); // it may hang at a wall
        }
        Check(isThere, goal);
    }

    /// <summary>Shows the machine and what is round it.</summary>
    protected void LookFromAbove(string name)
    {
        Vector3 middle = KrMachineManager.CurrentMachine!.GetPosition();
        if (Mission) LookFrom(name, middle + Vector3.Transform(new(0, 42, -16), Turn.Euler(0, Inwards, 0)), middle);
    }

    /// <summary>Straight out of the site, and round in the street: a wide turn would end in the garden opposite.</summary>
    private void LeaveTheGate(Vector2 place)
    {
        const float Aside = 60, LooksOut = 30;
        if (!Mission || !Mission.site || Mission.site.trafficBlocker.Count > 0) return;
        KrMachine machine = KrMachineManager.CurrentMachine!;
        Vector3 at = Mission.Transform.ToLocalPoint(machine.GetPosition());
        float missing = KrMovementComponent.WrapAngle(Inwards + 180 - machine.MainTransform!.Euler.Y);
        if (!IsOnSite || MathF.Abs(missing) > LooksOut) return;
        new YardDriver(machine, Step).Go(OnSite(at.X, -ToStreet), Inwards + 180, seconds: 40);
        TurnTowards(place, Aside);
    }

    /// <summary>Turns round in the street when the way along the roads begins behind the machine.</summary>
    /// <param name="most">Degrees that it can do on its way.</param>
    protected void TurnTowards(Vector2 place, float most = 110)
    {
        const int First = 2, Next = 7;
        KrMachine machine = KrMachineManager.CurrentMachine!;
        SwitchTo(KrMachineState.Drive);
        List<Vector3> route = [.. Layout.Shared.Network.Route(machine.GetPosition().OnMap(), place)];
        if (route.Count <= Next) return;
        float heading = Degrees((route[Next] - route[First]).OnMap());
        float missing = KrMovementComponent.WrapAngle(heading - machine.MainTransform!.Euler.Y);
        if (MathF.Abs(missing) > most) new YardDriver(machine, Step).TurnTo(heading);
    }

    /// <summary>Comes along the roads to a place of the town. Other machines may stand there already: it stops behind them.</summary>
    protected void GoTo(string location)
    {
        KrMachine machine = KrMachineManager.CurrentMachine!;
        Drive(() => machine.data.IsOnLocation(location) && machine.AbsCurrentSpeed < 0.3f, 300, Layout.Shared[location].At(0, 8));
    }

    /// <summary>Waits for the flight round the finished work. It may be over before a driver has emptied his bed.</summary>
    protected void SeeTheResult(string name)
    {
        const float Recently = 90;
        Until(() => KrAdministration.CinematicActive || KrUIManager.ActiveWindow && Clock.UnscaledNow < lastFlight + Recently,
            "the finished work is shown", 40);
        if (KrAdministration.CinematicActive) Pass(3);
        Picture(name);
    }

    /// <summary>
    /// Buys cargo at the town's merchant, who sends it to the warehouse. There it is put onto the truck and tied down.
    /// </summary>
    /// <param name="order">From left to right, as the cards are.</param>
    protected void BuyOntoTruck(params (string Cargo, int Pieces)[] order)
    {
        EmptyTheBed();
        BuyForStore(order);
        LoadFromStore(order);
    }

    /// <summary>Buys cargo at the town's merchant, who sends it to the warehouse.</summary>
    protected void BuyForStore(params (string Cargo, int Pieces)[] order)
    {
        GoTo("BuildingMerchantEVO1");
        OpenPlace(KrUIScreen.ScreenType.BuildingMerchant);
        foreach (var (cargo, pieces) in order) Order(cargo, pieces, IntoTheWarehouse);
        See("bought");
        LeaveMenu();
    }

    /// <summary>At home, cargo is put out of the warehouse onto the truck and tied down.</summary>
    protected void LoadFromStore(params (string Cargo, int Pieces)[] order)
    {
        GoTo("HomebaseEVO1");
        EnterRoom(KrUIScreen.ScreenType.Warehouse);
        foreach (var (cargo, pieces) in order) Order(cargo, pieces, OntoTheTruck);
        LeaveMenu();
        int loaded = KrMachineManager.CurrentMachine!.CargoArea!.cargoObjects.Count(static piece => piece);
        Check(loaded == order.Sum(static one => one.Pieces), $"all that was bought stands on the truck, not only {loaded}");
        TieDown();
    }

    /// <summary>Backs up to a place on the site and lets the load slide out.</summary>
    protected void TipOnSite(float right, float ahead)
    {
        EnterFrom(0, "the load is tipped", () =>
        {
            var tipper = new TipperDriver(KrMachineManager.CurrentMachine!, Step);
            tipper.TurnTo(Inwards + 180);
            return tipper.Tip(OnSite(right, ahead), Inwards + 180);
        });
    }
}
