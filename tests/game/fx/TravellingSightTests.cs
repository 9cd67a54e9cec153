/*
 * Checks how a KrAnimationController moves sights along a spline before the camera, and when its
 * third animation is let in. The constructor builds the scene in the order the controller needs:
 * visual effects, resource and spline first, then the controller, whose Init comes before
 * GameStarted is fired. The tests read the outcome from the children of the spline's object and
 * from the Blocked flag of the third animation.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Events;
using Kr.VisualFx;

namespace Game.Tests;

/// <summary>Three things that travel from west to east in front of the player's camera; the last comes only with haze and wind.</summary>
public sealed class TravellingSightTests : CameraFixture
{
    private readonly KrAnimationController controller;

    public TravellingSightTests()
    {
        new SceneObject("fx").Add<KrVisualFxSystem>(static fx => fx.dayTimeCurve = Curve.Linear(0, 0, 1, 1));
        Frames(20);
        Resources.Register("Sights/Test", static () => new SceneObject("sight"));
        KrSpline way = new SceneObject("way").Add<KrSpline>();
        // The points lie on the local z axis. Turned by 90 degrees, the way runs 50 units to
        // either side of a point 60 units ahead of the eye.
        way.Transform.SetPose(Eye.ToWorldPoint(new(0, 0, 60)), Turn.Euler(0, 90, 0));
        way.points = [new(0, 0, -50), new(0, 0, 0), new(0, 0, 50)];
        controller = new SceneObject("sights").Add<KrAnimationController>(made => made.animations =
        [
            .. Enumerable.Range(0, 3).Select(i => new KrAnimationController.AnimationContainer
            {
                path = way, resourcePath = "Sights/Test", speed = 5, startValue = 0.5f, radius = 100,
            }),
        ]);
        controller.Init();
        KrEvents.GameStarted.Fire(null, new KrGameStartedArgs(true));
        Frames(5);
    }

    private static List<SceneObject> Sights => [.. Scenes.FindAll<KrSpline>().SelectMany(static way => Below(way.Object))];

    private static IEnumerable<SceneObject> Below(SceneObject parent) =>
        Enumerable.Range(0, parent.Transform.ChildCount).Select(i => parent.Transform.GetChild(i).Object);

    [Fact]
    public void TheyTravelAlongTheirWayAsItLiesAndShowOnlyInView()
    {
        Assert.Equal(2, Sights.Count(static sight => sight.ActiveSelf));
        SceneObject first = Sights[0];
        Vector3 before = first.Transform.Position;
        Pass(1);
        Vector3 way = first.Transform.Position - before;
        Assert.Equal(5, way.Length(), 0.2f);
        Assert.Equal(1, Vector3.Dot(Vector3.Normalize(way), first.Transform.Forward), 0.01f);
        // No frame runs between the event and the check, so the sights must be gone as soon as
        // Fire returns.
        KrEvents.MapToggle.Fire(null, new KrMapToggleArgs(true));
        Assert.DoesNotContain(Sights, static sight => sight.ActiveSelf);
    }

    /// <summary>How much of the weather had passed when it was restored, and from when to when the third thing is there.</summary>
    [Theory]
    [InlineData(0, 130, 250)]
    [InlineData(0.5f, 0, 100)]
    [InlineData(0.9f, 0, 0)]
    public void TheThirdComesWithHazeAndWind(float progress, float from, float to)
    {
        // The rows fit a sequence of 300 seconds: restored at 0.5, 150 have passed, so the end at
        // 250 comes after 100; at 0.9, 270 have passed and nothing is left.
        KrEvents.AtmosSequenceStarted.Fire(null, new KrAtmoStartedArgs("HazeAndWind", progress));
        var seen = new List<int>();
        for (int second = 0; second < 260; second++)
        {
            // Sampled once before the 25 frames of each second, hence the 1 added to the last one
            // seen below.
            if (!controller.animations[2].Blocked) seen.Add(second);
            for (int i = 0; i < 25; i++)
            {
                GameLoop.Frame(0.04f);
                GameLoop.EndFrame();
            }
        }
        Assert.Equal((from, to), seen.Count == 0 ? (0, 0) : (MathF.Round(seen[0] / 5f) * 5, MathF.Round((seen[^1] + 1) / 5f) * 5));
    }
}
