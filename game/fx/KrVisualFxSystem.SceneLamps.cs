namespace Kr.VisualFx;

// Lamps that belong to no tile. A restart takes all flares back, and the next game lights them anew.
public partial class KrVisualFxSystem
{
    private readonly Dictionary<KrSceneLamps, TileBasedEffects> sceneLamps = [];

    internal void AddSceneLamps(KrSceneLamps thing)
    {
        if (!instanceInitialized || !sceneLamps.TryAdd(thing, new TileBasedEffects())) return;
        if (KrQualitySettings.StreetLamps) Light(sceneLamps[thing], thing.lamps.ConvertAll(lamp => InWorld(thing.Transform, lamp)));
        thing.Glow(!IsDay);
    }

    private static KrStreetLampData InWorld(Transform thing, KrStreetLampData lamp) => new()
    {
        flareType = lamp.flareType,
        color = lamp.color,
        alwaysOn = lamp.alwaysOn,
        posRot = new(thing.ToWorldPoint(lamp.posRot.position), thing.Rotation * lamp.posRot.rotation),
    };

    internal void RemoveSceneLamps(KrSceneLamps thing)
    {
        if (sceneLamps.Remove(thing, out TileBasedEffects? effects)) GiveBack(effects);
    }

    private void LightScene()
    {
        foreach (KrSceneLamps thing in KrSceneLamps.All) AddSceneLamps(thing);
    }
}
