using Kr.Engine;
using Kr.VisualFx;

namespace Kr.Content.Effects;

/// <summary>Gives the manager of light and effects all that is delivered for it.</summary>
public static class EffectsSetUp
{
    public static void Set(KrVisualFxSystem fx)
    {
        fx.componentHighlight = fx.Object.Add<KrMachineComponentHighlight>();
        fx.particlePool = new SceneObject("Particles", fx.Object).Add<KrParticlePool>(static pool => pool.templates = ParticleEffects.All);
        fx.flarePool = new SceneObject("Lamps", fx.Object).Add<KrQuellumPool>(static pool => pool.templates = Flares.All);
        DayAndWeather.Set(fx);
    }
}
