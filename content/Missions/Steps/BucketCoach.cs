using Kr.Localization;
using Kr.Mission;
using Kr.Scene.Terrain;

namespace Kr.Content.Missions;

/// <summary>Looks on while forms high up are filled with the bucket of a crane, or with a pump.</summary>
internal static class BucketCoach
{
    /// <summary>Metres within which the site is plain to see.</summary>
    private const float NEAR = 24;

    /// <summary>Shares of a drum: as good as empty, full enough to leave the plant.</summary>
    private const float EMPTY = 0.02f, FULL = 0.95f;

    /// <param name="place">Below the forms.</param>
    /// <param name="bucket">Its kind of cargo.</param>
    /// <param name="plant">Where concrete is sold.</param>
    public static Act Pouring(Vector2 place, string bucket, string plant)
    {
        Vector3 mouth = Coaches.MouthOf(plant, "CONCRETE");
        Func<KrMissionCondition, bool> isBelow = When.Below(GroundType.CONCRETE), isFar = When.PlayerFar(place, NEAR);
        return Coaches.Coach(
            new(KrText.Bucket_mixer, static _ => !Drum && !Hook),
            new(KrText.Hint_fillDrum, task => Drum && isBelow(task) && Drum!.FillState < FULL),
            new(KrText.Hint_concreteChute, static _ => Drum && Drum!.FillState < EMPTY) { Goal = _ => mouth },
            new(KrText.Hint_cargoToSite, task => Drum && isFar(task)) { Goal = task => When.OnSite(task, place) },
            new(KrText.Bucket_fill, static _ => Drum),
            new(KrText.Bucket_pour, _ => Hook!.ConnectedCargo is var held && held && held.cargoID == bucket),
            new(KrText.Bucket_take, static _ => true));
    }

    private static KrConcreteGathererComponent? Drum =>
        KrMachineManager.CurrentMachine is var machine && machine && !Hook ? machine.concreteGatherer : null;

    private static KrHookComponent? Hook => When.PlayersPart<KrHookComponent>();
}
