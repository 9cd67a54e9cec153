namespace Kr.Sound;

// What the delivered game never uses.
public partial class KrSoundManager
{
    /// <summary>Changes to other atmospheres. A path without a sound leaves what there was.</summary>
    [Unused]
    public void SetGlobalAmbientSound(string newDaytimePath, string newNighttimePath) => ambience.Set(newDaytimePath, newNighttimePath);

    /// <summary>Cross-fades to another atmosphere. Back on the way there, it turns round where it is.</summary>
    [Unused] public void PlayNewAtmoClip(SoundClip aClip, string newPath) => ambience.FadeTo(aClip, newPath);

    /// <summary>A tile that is known already keeps its sounds.</summary>
    [Unused]
    public void LoadPositionBasedAmbientSound(Int2 gridCoords, List<KrLocalAmbientSoundData> sounds) => tileSounds.Add(gridCoords, sounds);

    [Unused] public void RemovePositionBasedAmbientSounds(Int2 gridCoords) => tileSounds.Remove(gridCoords);

    [Unused] public void RemoveAllLocalAmbientSounds() => tileSounds.Clear();

    [Unused] public int MasterVolume { set => master.Decibels = ToDecibels(value); }

    /// <summary>Volume of everything in decibels, for whoever mixes the sounds.</summary>
    [Unused] public float MasterVolumeEditor { get => master.Decibels; set => master.Decibels = value; }

    [Unused] public float MusicVolumeEditor { get => music.Decibels; set => music.Decibels = value; }

    [Unused] public float UiVolume { get => ui.Decibels; set => ui.Decibels = value; }
}
