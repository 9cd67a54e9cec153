namespace Kr.Sound;

public partial class KrSoundManager
{
    /// <summary>How objects of one material sound when they hit something or are set down. The clips are made when first heard.</summary>
    public sealed class PhysicsMaterialSounds(SoundMaterial material, string folder)
    {
        public readonly SoundMaterial material = material;

        public SoundClip? softImpact => Resources.Load<SoundClip>(folder + "/soft");

        public SoundClip? mediumImpact => Resources.Load<SoundClip>(folder + "/medium");

        public SoundClip? hardImpact => Resources.Load<SoundClip>(folder + "/hard");

        public SoundClip? setObject => Resources.Load<SoundClip>(folder + "/set");
    }

    /// <summary>Content gives one set for each material.</summary>
    public PhysicsMaterialSounds[] physicsMaterialSounds = [];

    /// <summary>Changes nothing for a material that has no sounds.</summary>
    public void GetPhysicsSoundSet(SoundMaterial material, ref SoundClip? softImpact, ref SoundClip? medImpact, ref SoundClip? hardImpact,
        ref SoundClip? setObject)
    {
        foreach (PhysicsMaterialSounds sounds in physicsMaterialSounds)
        {
            if (sounds.material != material) continue;
            softImpact = sounds.softImpact;
            medImpact = sounds.mediumImpact;
            hardImpact = sounds.hardImpact;
            setObject = sounds.setObject;
            return;
        }
    }
}
