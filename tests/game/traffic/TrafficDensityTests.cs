/*
 * Offers the traffic system three streets out of the player's sight and records the lanes on which
 * cars turn up. One leads towards him from 95 to 50 metres behind, one leads away at his side, and
 * one ends 110 metres behind him. Only the first may be used. The road network is static, so
 * Dispose empties it before the base class cleans up.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.TrafficSystem;

namespace Game.Tests;

public sealed class TrafficDensityTests : MachinesFixture
{
    private static readonly Vector3 eye = new(500, 10, 500);

    public override void Dispose()
    {
        KrTrafficSystemManager.RoadNetwork = new();
        base.Dispose();
    }

    /// <summary>The player looks north and sees none of these streets.</summary>
    [Fact]
    public void No_car_is_put_where_it_would_be_taken_off_again()
    {
        TrafficLane coming = Lane(new(0, 0, -95), new(0, 0, -50));
        TrafficLane leaving = Lane(new(160, 0, 5), new(225, 0, 5));
        TrafficLane farBehind = Lane(new(0, 0, -225), new(0, 0, -110));
        KrTrafficSystemManager.RoadNetwork = new([coming, leaving, farBehind], []);
        AddInputAndCamera();
        KrCameraManager.Instance.SetCameraAction(static _ => KrCameraManager.CurrentCamera!.Transform.SetPose(eye, Quaternion.Identity),
            hideUI: false, unscaledDeltaTime: false, isCinematic: false);
        Frames(3);
        new SceneObject("traffic").Add<KrTrafficSystemManager>(static traffic =>
            traffic.vehicleTemplates = static () => [.. Enumerable.Repeat(new Template("car", MakeCar), 6)]);
        Frames(30);
        KrTrafficSystemManager.StartSystem();
        var used = new HashSet<TrafficLane?>();
        for (int i = 0; i < 300; i++)
        {
            Frames(1);
            // Looks in each frame, so a car that is soon taken off again is noticed as well. A car
            // without a lane would add null and fail the test, too.
            foreach (TrafficSystemVehicle car in KrTrafficSystemManager.Instance.Vehicles) used.Add(car.Lane);
        }
        Assert.Equal([coming], used);
    }

    private static SceneObject MakeCar() => new SceneObject("car").Add<TrafficSystemVehicle>().Object;

    /// <summary>A street that leads back to its beginning.</summary>
    private static TrafficLane Lane(Vector3 from, Vector3 to)
    {
        var lane = new TrafficLane([eye + from, eye + to], 50, static _ => KrEVOStage.None);
        // Being its own successor keeps a car on the lane where it was put, so that car.Lane tells
        // the place of its start.
        lane.Next = [lane];
        return lane;
    }
}
