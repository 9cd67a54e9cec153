/*
 * Checks that the effects system, once set up with the delivered set, has a template or material
 * for each value of the enums by which effects are asked for.
 */
using Kr;
using Kr.Content.Effects;
using Kr.Engine;
using Kr.VisualFx;
using Xunit;

namespace Content.Tests;

/// <summary>The game asks for effects by their kind. One that is not delivered is simply not seen.</summary>
public sealed class EffectTests : IDisposable
{
    public EffectTests() => GameLoop.Reset();

    public void Dispose() => GameLoop.Reset();

    [Fact]
    public void EveryKindOfEffectIsDelivered()
    {
        KrVisualFxSystem fx = new SceneObject("fx").Add<KrVisualFxSystem>(EffectsSetUp.Set);
        KrQuellumPool lamps = fx.Object.GetAllInChildren<KrQuellumPool>().Single();
        Assert.All(Enum.GetValues<KrHighlightControl.HighlightColor>(),
            static color => Assert.NotNull(Resources.Load<Material>($"Highlight_{color}")));
        // The number of the enum value is the index into the templates, so both must keep the same
        // order.
        Assert.All(Enum.GetValues<ParticleType>(), type => Assert.NotNull(fx.particlePool!.templates[(int)type]));
        Assert.All(Enum.GetValues<FlareType>(), type => Assert.NotNull(lamps.templates[(int)type]));
    }
}
