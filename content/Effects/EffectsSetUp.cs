/*
 * Equips the manager of light and effects in one pass: it registers the highlight materials, adds
 * the components to the manager's object, and then lets the other classes of effects write their
 * own settings into it. The order matters, because some steps use what earlier ones have
 * registered or assigned.
 */
using Kr.Content.World;
using Kr.VisualFx;

namespace Kr.Content.Effects;

/// <summary>Gives the manager of light and effects all that is delivered for it.</summary>
public static class EffectsSetUp
{
    public static void Set(KrVisualFxSystem fx)
    {
        // Has to come first: the blue material loaded for concrete two lines on is registered
        // here.
        RegisterHighlights();
        fx.highlightControl = fx.Object.Add<KrHighlightControl>();
        fx.concreteHighlightMaterial = Resources.Load<Material>($"Highlight_{KrHighlightControl.HighlightColor.Blue}");
        fx.componentHighlight = fx.Object.Add<KrMachineComponentHighlight>();
        fx.machineHighlight = fx.Object.Add<KrHighlightMachine>(static highlight =>
            highlight.highlightMaterial = new Material("Highlight", "machine highlight") { Blend = Blend.Alpha, TestsDepth = false });
        fx.terrainHighlight = fx.Object.Add<KrTerrainHighlightControl>();
        fx.particlePool = new SceneObject("Particles", fx.Object).Add<KrParticlePool>(static pool => pool.templates = ParticleEffects.All);
        // Must be set before Fireworks.Set, which puts its rocket templates into this rig and
        // would fail on null.
        fx.worldParticleRig = WindBlown.Make(fx);
        fx.tumbleweedTemplate = Tumbleweed.Template;
        // Without the depth test it covers the scene however near things are.
        fx.fadeMaterial = new Material("Unlit", "fade") { Blend = Blend.Alpha, TestsDepth = false };
        WindyPlaces.Mark(fx.Object);
        new SceneObject("Rain", fx.Object).Add<Rainfall>();
        Flares.Set(fx);
        Fireworks.Set(fx);
        DayAndWeather.Set(fx);
        PictureColours.Set(fx);
    }

    /// <summary>The colours in which the game points things out, through whatever stands before them.</summary>
    private static void RegisterHighlights()
    {
        Register(KrHighlightControl.HighlightColor.Yellow, new(1, 0.78f, 0.1f));
        Register(KrHighlightControl.HighlightColor.Red, new(0.95f, 0.16f, 0.1f));
        Register(KrHighlightControl.HighlightColor.Green, new(0.2f, 0.85f, 0.3f));
        Register(KrHighlightControl.HighlightColor.Blue, new(0.2f, 0.5f, 1));
        // The same blue as above, but with an alpha of 0.45, so that the place behind the wall
        // stays visible.
        Register(KrHighlightControl.HighlightColor.ClearArea, new(0.2f, 0.5f, 1, 0.45f));

        // The name is built from the enum member, as in "Highlight_Blue", and has to match the one
        // used for loading. What is registered is a function, so the material is made only when
        // that is called.
        static void Register(KrHighlightControl.HighlightColor color, Color shown) => Resources.Register($"Highlight_{color}", () =>
        {
            var material = new Material("Highlight", $"{color} highlight")
            {
                Blend = Blend.Alpha, TestsDepth = false,
                IsTwoSided = color == KrHighlightControl.HighlightColor.ClearArea, // a wall round a place, which is also seen from inside
            };
            material.Values.Set("_Color", shown);
            return material;
        });
    }
}
