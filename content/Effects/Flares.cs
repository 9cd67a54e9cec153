using Kr.Engine;
using Kr.VisualFx;

namespace Kr.Content.Effects;

/// <summary>
/// Templates of the lamps that vehicles, streets and sites borrow. Most are only flares; those with a range light the world as well.
/// </summary>
internal static class Flares
{
    private static readonly Color warm = new(1, 0.93f, 0.80f), amber = new(1, 0.55f, 0.10f);

    public static Template?[] All { get; } = Make();

    private static Template?[] Make()
    {
        var all = new Template?[Enum.GetValues<FlareType>().Length];
        Set(FlareType.VehicleHeadLight, Shine(warm, 2.4f, 60));
        Set(FlareType.VehicleGenericLight, Shine(Color.White, 0.8f, 75));
        Set(FlareType.VehicleRotatingLight, lamp =>
        {
            lamp.Color = amber;
            lamp.GlareSize = 0.9f;
            lamp.Cone = 50;
            lamp.Strength = 30;
            lamp.Range = 14;
        });
        Set(FlareType.TrafficLight, Shine(Color.White, 0.5f, 75));
        Set(FlareType.LocationLight, lamp =>
        {
            lamp.Color = warm;
            lamp.GlareSize = 1.6f;
            lamp.Cone = 70;
            lamp.Strength = 110;
            lamp.Range = 16;
        });
        Set(FlareType.VehicleHallLight, Shine(warm, 2, 180));
        Set(FlareType.StreetLamp, lamp =>
        {
            lamp.Color = new(1, 0.80f, 0.55f);
            lamp.GlareSize = 1.6f;
            lamp.Cone = 70;
            lamp.Strength = 160;
            lamp.Range = 20;
        });
        Set(FlareType.LoaderCraneLight, Shine(warm, 0.9f, 180));
        Set(FlareType.SpeedTrapFlash, lamp =>
        {
            lamp.Color = new(1, 0.35f, 0.25f);
            lamp.GlareSize = 4;
            lamp.Cone = 80;
            lamp.Strength = 900;
            lamp.Range = 40;
        });
        Set(FlareType.SiteFloodLight, lamp =>
        {
            lamp.Color = warm;
            lamp.GlareSize = 3;
            lamp.Cone = 55;
            lamp.Strength = 900;
            lamp.Range = 60;
            lamp.ThrowsShadows = true;
        });
        return all;

        void Set(FlareType type, Action<Lamp> set) => all[(int)type] = new Template($"Flares/{type}", () =>
        {
            var flare = new SceneObject(type.ToString());
            flare.Add(set);
            return flare;
        });
    }

    private static Action<Lamp> Shine(Color color, float size, float cone) => lamp =>
    {
        lamp.Color = color;
        lamp.GlareSize = size;
        lamp.Cone = cone;
        lamp.Range = 0;
    };
}
