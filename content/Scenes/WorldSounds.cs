using System.Numerics;
using Kr.Content.Sounds;
using Kr.Engine;
using Kr.Sound;
using static Kr.VisualFx.KrVisualFxSystem;

namespace Kr.Content;

/// <summary>Birds round the player's machine, wherever it is.</summary>
internal static class WorldSounds
{
    private const float Far = 20_000;

    private static readonly Vector3[] everywhere = [new(-Far, 0, -Far), new(-Far, 0, Far), new(Far, 0, Far), new(Far, 0, -Far)];

    public static void Set(KrSoundManager sounds)
    {
        ImpactSounds.Set(sounds);
        Add("Birds", area => (area.clips, area.activeTime, area.minInterval, area.maxInterval) = (NatureSounds.DayBirds, DayOrNight.Day, 9, 40));
        Add("Owls", area => (area.clips, area.activeTime, area.minInterval, area.maxInterval) = (NatureSounds.NightBirds, DayOrNight.Night, 40, 120));

        void Add(string name, Action<KrRandomAmbientSoundArea> set) => new SceneObject(name, sounds.Object).Add<KrRandomAmbientSoundArea>(area =>
        {
            (area.areaBounds, area.minDistance, area.maxDistance) = (everywhere, 20, 70);
            set(area);
        });
    }
}
