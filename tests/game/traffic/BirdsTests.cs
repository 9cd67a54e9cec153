/*
 * Sets 22 birds on a grid of landing points and scares them four times with a machine. In each
 * round Settle lets time pass until the flock sits, the test checks that it sits before the
 * camera, and then the machine is put beside it to make it fly. The constructor turns the static
 * GameStarted on, and Dispose turns it off again.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.TrafficSystem;
using ZelBoids;

namespace Game.Tests;

/// <summary>A flock on wide fields, before the camera of somebody who stands there with his machine.</summary>
public sealed class BirdsTests : CameraFixture
{
    private const int Count = 22;

    private readonly Boids flock;

    public BirdsTests()
    {
        KrAdministration.GameStarted = true;
        var birds = new SceneObject("birds");
        // 13 times 13 points, 24 metres apart, reach 144 metres from Place to each side. The tree
        // is built from the same array that is handed over with it.
        Vector3[] fields =
            [.. from x in Enumerable.Range(-6, 13) from z in Enumerable.Range(-6, 13) select Place + new Vector3(x, 0, z) * 24];
        flock = new SceneObject("flock").Add<Boids>(made =>
        {
            made.flock = birds;
            made.birds = [.. Enumerable.Range(0, Count).Select(_ => Bird(birds))];
            made.findGround = static place => place with { Y = Place.Y };
            made.SetLandingPoints(fields, KrKDTree.makeFromPoints(fields));
        });
    }

    public override void Dispose()
    {
        KrAdministration.GameStarted = false;
        base.Dispose();
    }

    private static Boids.Bird Bird(SceneObject parent)
    {
        var body = new SceneObject("bird", parent);
        return new(body.Transform, new SceneObject("left", body).Transform, new SceneObject("right", body).Transform);
    }

    [Fact]
    public void It_comes_down_before_the_player_and_settles_again_when_it_was_scared()
    {
        var machine = new SceneObject("machine");
        machine.Transform.Position = Place;
        machine.Add<AvoidBehaviour>();
        for (int i = 0; i < 4; i++)
        {
            Assert.True(Settle() < 45, $"settles for the {i + 1}. time");
            Vector3 way = Vector3.Normalize((flock.Home - Eye.Position) with { Y = 0 });
            // 0.8 allows about 37 degrees to either side of the view, measured on the level.
            Assert.True(Vector3.Dot(way, Vector3.Normalize(Eye.Forward with { Y = 0 })) > 0.8f, "the player has it before him");
            machine.Transform.Position = flock.Home + new Vector3(15, 0, 0); // comes near
            Pass(0.5f);
            Assert.True(flock.IsFlying);
        }
    }

    /// <summary>Gives the seconds until all sit.</summary>
    private float Settle()
    {
        for (float seconds = 0; seconds < 60; seconds += 0.25f)
        {
            Pass(0.25f);
            // A flock that is switched off doesn't count as sitting. The result leaves out the
            // last quarter of a second: who sits after the first pass gives 0.
            if (flock.flock.ActiveSelf && !flock.IsFlying) return seconds;
        }
        return float.MaxValue;
    }
}
