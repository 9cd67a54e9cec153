/*
 * Adds random ambient sound areas as children of the sound manager's object, one for each kind of
 * sound. The local Add gives an area its common bounds and distances and then lets the caller's
 * lambda change them; AddByDay wraps it for daytime sounds that differ only in clips, pause and
 * distance.
 */
using Kr.Content.Sounds;
using Kr.Sound;
using static Kr.VisualFx.KrVisualFxSystem;

namespace Kr.Content;

/// <summary>Birds and other people's work round the player's machine, wherever it is.</summary>
internal static class WorldSounds
{
    private const float Far = 20_000;

    /// <summary>
    /// Corners of a square 40 km wide, listed in order round its edge.
    /// </summary>
    private static readonly Vector3[] everywhere = [new(-Far, 0, -Far), new(-Far, 0, Far), new(Far, 0, Far), new(Far, 0, -Far)];

    public static void Set(KrSoundManager sounds)
    {
        ImpactSounds.Set(sounds);
        Add("Birds", area =>
        {
            area.clips = [.. NatureSounds.DayBirds];
            area.activeTime = DayOrNight.Day;
            area.minInterval = 9;
            area.maxInterval = 40;
        });
        Add("Far birds", area =>
        {
            area.clips = [.. NatureSounds.FarBirds];
            area.activeTime = DayOrNight.Day;
            area.minInterval = 1;
            area.maxInterval = 9;
            area.minDistance = 70;
            area.maxDistance = 150;
        });
        // Sets no active time, so the component's own default applies, unlike the birds and owls.
        Add("Trees", area =>
        {
            area.clips = [.. NatureSounds.Gusts];
            area.minInterval = 2;
            area.maxInterval = 16;
            area.minDistance = 12;
            area.maxDistance = 45;
        });
        Add("Owls", area =>
        {
            area.clips = NatureSounds.NightBirds;
            area.activeTime = DayOrNight.Night;
            area.minInterval = 40;
            area.maxInterval = 120;
        });
        // Intervals run from 1 up to the pause, so a smaller pause, such as 7 for the cars, makes
        // a sound more frequent.
        AddByDay("Work", DistantSounds.Work, pause: 12, from: 60, to: 140);
        AddByDay("Calls", DistantSounds.Calls, pause: 16, from: 40, to: 110);
        AddByDay("Cars", DistantSounds.Cars, pause: 7, from: 60, to: 130);
        // Started by the dawn event, so it sets no intervals.
        Add("Cock", area =>
        {
            area.clips = [CountrySounds.Cock];
            area.playMode = KrLocalAmbientSoundData.PlayMode.Event;
            area.playSoundEvent = KrRandomAmbientSoundArea.PlaySoundEvents.Dawn;
        });

        void AddByDay(string name, string[] clips, float pause, float from, float to) => Add(name, area =>
        {
            area.clips = [.. clips];
            area.activeTime = DayOrNight.Day;
            area.minInterval = 1;
            area.maxInterval = pause;
            area.minDistance = from;
            area.maxDistance = to;
        });

        // The defaults come before set, so a lambda overrides only what it names: "Birds" keeps 20
        // to 70, "Far birds" gets 70 to 150. Calling set first would undo such values.
        void Add(string name, Action<KrRandomAmbientSoundArea> set) =>
            new SceneObject(name, sounds.Object).Add<KrRandomAmbientSoundArea>(area =>
            {
                area.areaBounds = everywhere;
                area.minDistance = 20;
                area.maxDistance = 70;
                set(area);
            });
    }
}
