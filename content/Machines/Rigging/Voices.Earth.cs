using Kr.Content.Sounds;
using Kr.Scene.Terrain;
using Kr.Sound;
using static Kr.Sound.KrComponentSoundDataHodler;

namespace Kr.Content.Machines;

// Buckets that dig, and what pours out of them.
internal static partial class Voices
{
    /// <summary>What each carried material sounds like when it lands, and when the last of it rolls down.</summary>
    private static readonly (GroundType Material, string LikeWhat)[] pourings =
    [
        (GroundType.SOIL_CARGO, "soil"),
        (GroundType.GRAVEL_CARGO, "gravel"),
        (GroundType.SAND_CARGO, "sand"),
        (GroundType.ASPHALT_HOT_CARGO, "soil"),
        (GroundType.ASPHALT_OLD_CARGO, "gravel"),
    ];

    /// <summary>Adds what is heard of a tool's bucket, which hangs on no machine yet.</summary>
    public static void AddDigging(this KrDiggingComponent bucket) => bucket.AddDigging(AddEngineLoad(bucket.Object));

    private static void AddDigging(this KrDiggingComponent bucket, KrEngineComponentSound engineLoad)
    {
        // What is heard of a bucket are the clods and stones; the ground that slides past them stays behind.
        const float LeastCutting = 0.18f, Cutting = 0.44f;
        KrRandomOneShotComponentSound strike = AddStrike(bucket.Object, Working, "bucket_soft", "bucket_hard");
        KrMultisampledComponentSound cut = AddWork(bucket.Object, Working, Cutting, Clip("earth_dig"));
        cut.minVolume = LeastCutting;
        bucket.soundData.sounds.Add(ByForce(cut));
        bucket.soundData.sounds.Add(ByForce(AddBlows(bucket.Object, Clips("clod", EarthSounds.Clods), 0.8f, 2.4f, 0.3f, 0.65f)));
        bucket.soundData.sounds.Add(ByForce(AddBlows(bucket.Object, Clips("stone", EarthSounds.Stones), 1.5f, 2.5f, 0.5f, 0.65f)));
        bucket.soundData.sounds.Add(ByForce(AddBlows(bucket.Object, Clips("scrape", EarthSounds.Scrapes), 0.3f, 0.9f, 0.3f, 0.45f)));
        bucket.soundData.sounds.Add(ByForce(AddStrain(bucket.Object)));
        bucket.soundData.sounds.Add(ByForce(engineLoad));
        bucket.soundData.sounds.Add(Once(SoundEvent.On, strike, 0.3f));
        // The bucket rattles in its pins when it stops with a jerk.
        bucket.soundData.sounds.Add(Once(SoundEvent.Hit, strike, 0.08f, OutputValue.VelocityChange));
    }

    /// <summary>Adds what is heard of material that pours out of buckets and beds, where it lands.</summary>
    public static void AddPouring(this SceneObject root)
    {
        // A bucket is empty in a moment, yet its clods roll on.
        const float Tumbling = 0.9f, LeastPouring = 0.7f, MostPouring = 0.85f;
        foreach (KrUnloadComponent outlet in root.GetAllInChildren<KrUnloadComponent>(includeInactive: true))
        {
            KrMultisampledComponentSound pour = AddWork(outlet.Object, outlet.machineState, MostPouring, null);
            pour.couplingState = outlet.couplingState;
            pour.stopDelayAfterLossOfInput = Tumbling;
            pour.usePosition = true;
            pour.fade = false; // the trickle at the end dies away by itself
            pour.minVolume = LeastPouring;
            pour.unrest = 0.13f; // no two loads roll down alike
            pour.useGroundTypes = true;
            pour.groundTypeSounds = [.. pourings.Select(static p => new KrMultisampledComponentSound.GroundTypeSound(p.Material, null,
                Clip("pour_" + p.LikeWhat), Clip("trickle_" + p.LikeWhat)))];
            outlet.soundData.sounds.Add(ByForce(pour));
            KrMultisampledComponentSound bed = AddWork(outlet.Object, outlet.machineState, 1, Clip("bed"));
            bed.couplingState = outlet.couplingState;
            bed.usePosition = true;
            bed.minVolume = 0;
            bed.minPitch = 0.8f;
            bed.fade = false;
            bed.outroClip = Clip("bed_end");
            bed.stopDelayAfterLossOfInput = 0.5f;
            ComponentSoundConfiguration onSteel = WhileAtWork(bed);
            onSteel.output = OutputValue.State;
            outlet.soundData.sounds.Add(onSteel);
        }
    }

    /// <summary>The pumps against the ground: the harder it is to cut, the slower they turn.</summary>
    private static KrMultisampledComponentSound AddStrain(SceneObject bucket)
    {
        const float Easy = 0.25f;
        KrMultisampledComponentSound strain = AddWork(bucket, Working, 0.6f, Clip("strain"));
        strain.fadeTime = 0.4f;
        strain.minVolume = 0;
        strain.volumeCurve = Curve.Lines((Easy, 0), (1, 0.6f));
        strain.pitchCurve = Curve.Lines((0, 1), (1, strain.minPitch));
        return strain;
    }

    /// <summary>Single blows, so many a second. Several may fall at the same moment, and none is at full volume.</summary>
    private static KrScatteredComponentSound AddBlows(
        SceneObject at, SoundClip?[] clips, float fewest, float most, float quietest, float loudest) =>
        at.Add<KrScatteredComponentSound>(sound =>
        {
            sound.machineState = Working;
            sound.clips = clips;
            sound.minRate = fewest;
            sound.maxRate = most;
            sound.minVolume = quietest;
            sound.maxVolume = loudest;
        });
}
