/*
 * Drives a truck twice past the last speed trap of the plan, slowly and then fast, and compares
 * the player's money. Play finds the road point nearest to the trap; Drive sets the truck before
 * it, follows the road and ends when the given condition holds. The money read at the start serves
 * both runs, so nothing else may change it meanwhile.
 */
using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Persistence;

namespace Journeys;

/// <summary>A truck that comes too fast into Highmoor is pictured and pays; a slow one isn't.</summary>
public sealed class PassesASpeedTrap : Journey
{
    private const float RunUp = 170;

    public override bool IsLong => true;

    protected override bool IsInOpenWorld => true;

    private static int Money => KrProfileManager.ActiveProfile.PlayerMoney;

    protected override void Play()
    {
        TakeTheSeat();
        HearTheFirstMission();
        Parcel home = Layout.Shared["HomebaseEVO1"];
        Spawn(KrMachine.MachineID.DROVIK_VX_Tractor, home.Stands[0].At(home.Level + 0.1f));
        KrMachine truck = SitIn(KrMachine.MachineID.DROVIK_VX_Tractor);
        KrGameSettings.TrafficViolations = true;

        SpeedTrapPlan trap = Plan.SpeedTraps[^1];
        var (road, foot) = Layout.Shared.Network.Nearest(new(trap.X, trap.Z));
        int before = Money;
        // The run-up alone makes the difference in speed, 25 m here and RunUp below: the driver
        // has the same limit in both.
        Drive(truck, road, foot.Along, from: 25, () => IsPast(truck, road, foot.Along));
        Check(Money == before, "who drives slowly pays nothing");
        // Ends at the payment if there is one, so the speed read below is still close to the one
        // that was charged.
        Drive(truck, road, foot.Along, RunUp, () => Money < before || IsPast(truck, road, foot.Along));
        Picture("flash");
        Check(Money < before, $"{truck.AbsCurrentSpeed:0} km/h cost money");
        CheckNear(KrSpeedTraps.ChargeFor(truck.AbsCurrentSpeed, trap.Limit), before - Money, 30, "the fine");
        Pass(1);
        Picture("told");
    }

    /// <summary>
    /// False as long as another road is nearer to the truck, however far it has come.
    /// </summary>
    private static bool IsPast(KrMachine truck, Roadway road, float camera) =>
        Layout.Shared.Network.Nearest(truck.GetPosition().OnMap()) is var (here, foot) && here == road && foot.Along > camera + 12;

    private void Drive(KrMachine truck, Roadway road, float camera, float from, Func<bool> until)
    {
        List<Vector3> route = [];
        // The route goes on to 60 m behind the camera, so there is still road ahead when IsPast
        // holds at 12 m.
        for (float along = camera - from; along < camera + 60; along += RoadDriver.Spacing) route.Add(road.PlaceAt(along, 1.7f));
        Quaternion ahead = Turn.Look(route[3] - route[0]);
        truck.SetObject(route[0] + new Vector3(0, 0.2f, 0), ahead, SetObjectParams.None, ResetObjectType.SetPosition);
        Pass(2);
        var driver = new RoadDriver(truck, Step, route) { Fastest = 75 };
        // Gives up after 2400 steps. The condition is asked once more below, so it must still hold
        // after the driver lets go.
        for (int frame = 0; frame < 60 * 40 && !until(); frame++)
        {
            driver.Steer();
            Step();
        }
        driver.LetGo();
        Check(until(), "the truck comes past the camera");
    }
}
