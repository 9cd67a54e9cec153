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

    public void OnDaytimeChange(DayOrNight newDaytime) => ambience.OnDaytimeChange(newDaytime);

    void IKrTileListener.OnTileLoaded(Int2 tile, KrSceneNodeObject data) => tileSounds.OnTileLoaded(tile, data);

    void IKrTileListener.OnTileDeactivate(Int2 tile) => tileSounds.Remove(tile);

    public void OnGridCenterUpdate(int x, int z) => tileSounds.OnCenter(new Int2(x, z));
}
