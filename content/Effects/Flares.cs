using Kr.Engine;
using Kr.VisualFx;

namespace Kr.Content.Effects;

/// <summary>Templates of the lamps that vehicles, streets and sites borrow. Most are only flares; those with a range light the world as well.</summary>
internal static class Flares
{
    private static readonly Color warm = new(1, 0.93f, 0.80f), amber = new(1, 0.55f, 0.10f);

    public static Template?[] All { get; } = Make();

    private static Template?[] Make()
    {
        var all = new Template?[Enum.GetValues<FlareType>().Length];
        Set(FlareType.VehicleHeadLight, Shine(warm, 2.4f, 60));
        Set(FlareType.VehicleGenericLight, Shine(Color.White, 0.8f, 75));
        Set(FlareType.VehicleRotatingLight, lamp => (lamp.Color, lamp.GlareSize, lamp.Cone, lamp.Strength, lamp.Range) = (amber, 0.9f, 50, 30, 14));
        Set(FlareType.TrafficLight, Shine(Color.White, 0.5f, 75));
        Set(FlareType.LocationLight, lamp => (lamp.Color, lamp.GlareSize, lamp.Cone, lamp.Strength, lamp.Range) = (warm, 1.6f, 70, 110, 16));
        Set(FlareType.VehicleHallLight, Shine(warm, 2, 180));
        Set(FlareType.StreetLamp, lamp => (lamp.Color, lamp.GlareSize, lamp.Cone, lamp.Strength, lamp.Range) = (new(1, 0.80f, 0.55f), 1.6f, 70, 160, 20));
        Set(FlareType.LoaderCraneLight, Shine(warm, 0.9f, 180));
        Set(FlareType.SpeedTrapFlash, lamp => (lamp.Color, lamp.GlareSize, lamp.Cone, lamp.Strength, lamp.Range) = (new(1, 0.35f, 0.25f), 4, 80, 900, 40));
        Set(FlareType.SiteFloodLight, lamp =>
            (lamp.Color, lamp.GlareSize, lamp.Cone, lamp.Strength, lamp.Range, lamp.ThrowsShadows) = (warm, 3, 55, 900, 60, true));
        return all;

        void Set(FlareType type, Action<Lamp> set) => all[(int)type] = new Template($"Flares/{type}", () =>
        {
            var flare = new SceneObject(type.ToString());
            flare.Add(set);
            return flare;
        });
    }

    private static Action<Lamp> Shine(Color color, float size, float cone) => lamp =>
        (lamp.Color, lamp.GlareSize, lamp.Cone, lamp.Range) = (color, size, cone, 0);
}
