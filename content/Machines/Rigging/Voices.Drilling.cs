using Kr.Sound;
using static Kr.Sound.KrComponentSoundDataHodler;

namespace Kr.Content.Machines;

// Augers in the ground, and casings that are taken hold of.
internal static partial class Voices
{
    /// <summary>Adds what is heard of an auger while it bores, and its blows while it throws its earth off.</summary>
    public static void AddBoring(this KrDrillingComponent auger)
    {
        KrRandomOneShotComponentSound strike = AddStrike(auger.Object, Working, "bucket_soft", "bucket_hard");
        auger.soundData.sounds.Add(WhileAtWork(AddWork(auger.Object, Working, 0.9f, Clip("auger"))));
        auger.soundData.sounds.Add(WhileAtWork(AddEngineLoad(auger.Object)));
        auger.soundData.sounds.Add(Once(SoundEvent.On, strike, 0.3f));
        auger.soundData.sounds.Add(Once(SoundEvent.Hit, strike, 0.7f));
    }

    /// <summary>Adds what is heard when the drive takes a casing or lets it go.</summary>
    public static void AddClamping(this KrDrillingPipeConnecterComponent clamp) => clamp.soundData.sounds.Add(
        Once(SoundEvent.On, AddStrike(clamp.Object, KrMachineState.Always, "impact_medium", "impact_hard"), 0.8f));
}
