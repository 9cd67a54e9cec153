using Kr.Persistence;
using Kr.Scene.GridSystem;
using DayOrNight = Kr.VisualFx.KrVisualFxSystem.DayOrNight;

namespace Kr.Sound;

// What the grid and others ask of the country's sounds.
public partial class KrSoundManager : IKrTileListener
{
    /// <summary>Share of a change of atmosphere that passes in a second.</summary>
    public float ambientBlendSpeed = 0.1f;

    public float globalAmbientTrackVolume = 1, additionalAmbeintSoundsVolume = 1;

    /// <summary>Heights of the camera over the machine: where wind begins, where it is full, and where the world below has faded.</summary>
    public float windThresholdHeight = 15, windMaxHeight = 60, ambienceSoundFadeHeight = 300;

    /// <summary>People near the camera that make up a full crowd.</summary>
    public float maxCloseRangePedestrianCount = 15;

    private readonly Ambience ambience;
    private readonly TileSounds tileSounds;

    public KrSoundManager()
    {
        ambience = new(this);
        tileSounds = new(ambience);
    }

    /// <summary>How much of the country's sounds is heard: less high above it, and nothing in the garage.</summary>
    public float AmbientFactor => ambience.Factor;

    public void RegisterAmbientSoundArea(KrRandomAmbientSoundArea area) => ambience.AddArea(area);

    public void UnRegisterAmbientSoundArea(KrRandomAmbientSoundArea area) => ambience.RemoveArea(area);

    /// <summary>Changes to other atmospheres. A path without a sound leaves what there was.</summary>
    [Unused]
    public void SetGlobalAmbientSound(string newDaytimePath, string newNighttimePath) => ambience.Set(newDaytimePath, newNighttimePath);

    public void OnDaytimeChange(DayOrNight newDaytime) => ambience.OnDaytimeChange(newDaytime);

    /// <summary>Cross-fades to another atmosphere. Back on the way there, it turns round where it is.</summary>
    [Unused] public void PlayNewAtmoClip(SoundClip aClip, string newPath) => ambience.FadeTo(aClip, newPath);

    void IKrTileListener.OnTileLoaded(Int2 tile, KrSceneNodeObject data) => tileSounds.OnTileLoaded(tile, data);

    void IKrTileListener.OnTileDeactivate(Int2 tile) => tileSounds.Remove(tile);

    public void OnGridCenterUpdate(int x, int z) => tileSounds.OnCenter(new Int2(x, z));

    /// <summary>A tile that is known already keeps its sounds.</summary>
    [Unused]
    public void LoadPositionBasedAmbientSound(Int2 gridCoords, List<KrLocalAmbientSoundData> sounds) => tileSounds.Add(gridCoords, sounds);

    [Unused] public void RemovePositionBasedAmbientSounds(Int2 gridCoords) => tileSounds.Remove(gridCoords);

    [Unused] public void RemoveAllLocalAmbientSounds() => tileSounds.Clear();
}
