/*
 * Drives the rain effect through the engine's own frame loop and checks that drops appear only
 * while an atmosphere sequence runs. GameLoop is shared static state, so it is reset before and
 * after the test.
 */
using System.Numerics;
using Kr.Content.Effects;
using Kr.Engine;
using Kr.VisualFx;
using Xunit;

namespace Content.Tests;

public sealed class RainTests : IDisposable
{
    public RainTests() => GameLoop.Reset();

    public void Dispose() => GameLoop.Reset();

    private static void Frames(int count)
    {
        for (; count > 0; count--)
        {
            GameLoop.Frame(0.02f);
            GameLoop.EndFrame();
        }
    }

    [Fact]
    public void ItRainsRoundTheCameraUntilTheSpellIsOver()
    {
        KrVisualFxSystem fx = new SceneObject("fx").Add<KrVisualFxSystem>(static fx =>
            fx.atmosphereSequences = [new("rain") { rainIntensityCurve = new(new CurveKey(0, 1)) }]);
        Particles drops = new SceneObject("rain").Add<Rainfall>().Get<Particles>()!;
        Camera camera = new SceneObject("camera") { Tag = "MainCamera" }.Add<Camera>();
        camera.Transform.Position = new(500, 20, 300);
        Frames(20);
        fx.AnimateDayTime = true;
        Frames(5);
        Assert.Equal(0, drops.Count);
        fx.StartAtmosphereSequence(0, 0.5f);
        Frames(100);
        Assert.InRange(drops.Count, 1000, 4500);
        // The camera stands far out on purpose: an emitter left at the origin would be some 583
        // units away and fail. The lower bound demands that it keeps some distance from the camera
        // too.
        Assert.InRange(Vector3.Distance(drops.Transform.Position, camera.Transform.Position), 5, 20);
        fx.AtmosphereSequenceEnded();
        Frames(100);
        Assert.Equal(0, drops.Count);
    }
}
