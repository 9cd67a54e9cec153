/*
 * Ties ambient sounds to the tiles of the grid. A loaded tile brings its local sounds, and a
 * deactivated one gives them up for reuse. Each sound in use stands in its tile's list, by which
 * it is removed, and in one flat list, from which CheckNextLocalSound takes one a call. The centre
 * tile also sets the global atmosphere, either at once or when its data arrives.
 */
using Kr.Persistence;
using Kr.Scene.GridSystem;

namespace Kr.Sound;

// What the tiles round the player sound like.
public partial class KrSoundManager : IKrTileListener
{
    private readonly Dictionary<Int2, List<KrLocalAmbientSound>> tileSounds = [];
    private readonly List<KrLocalAmbientSound> localSounds = [];
    private readonly Stack<KrLocalAmbientSound> idleLocalSounds = [];

    /// <summary>The player's tile while its data is still to come.</summary>
    private Int2? awaitedCenter;

    private int rangeCheckIndex;

    void IKrTileListener.OnTileLoaded(Int2 tile, KrSceneNodeObject data)
    {
        // No tile equals null, so after the atmosphere has been taken, further tiles bring only
        // their local sounds.
        if (awaitedCenter == tile) TakeAtmosphere(data);
        if (data.HasAmbientSounds) LoadPositionBasedAmbientSound(tile, data.AmbientSounds!);
    }

    void IKrTileListener.OnTileDeactivate(Int2 tile) => RemovePositionBasedAmbientSounds(tile);

    public void OnGridCenterUpdate(int x, int z)
    {
        // Must come before the lookup, because TakeAtmosphere clears it: data already there leaves
        // nothing awaited, otherwise OnTileLoaded finishes the work.
        awaitedCenter = new Int2(x, z);
        if (KrPersistenceManager.Instance.LoadedDataOf(awaitedCenter.Value) is { } data) TakeAtmosphere(data);
    }

    /// <summary>A tile that is known already keeps its sounds.</summary>
    public void LoadPositionBasedAmbientSound(Int2 gridCoords, List<KrLocalAmbientSoundData> sounds)
    {
        if (!SoundMixer.HasDevice || tileSounds.ContainsKey(gridCoords)) return;
        tileSounds[gridCoords] = sounds.ConvertAll(GetLocalAmbientSound);
        localSounds.AddRange(tileSounds[gridCoords]);
    }

    public void RemovePositionBasedAmbientSounds(Int2 gridCoords)
    {
        if (!tileSounds.Remove(gridCoords, out List<KrLocalAmbientSound>? sounds)) return;
        foreach (KrLocalAmbientSound sound in sounds)
        {
            localSounds.Remove(sound);
            sound.Unload();
            idleLocalSounds.Push(sound);
        }
    }

    public void RemoveAllLocalAmbientSounds()
    {
        // Walks a copy of the keys, as each call takes one out of the dictionary.
        foreach (Int2 tile in tileSounds.Keys.ToArray()) RemovePositionBasedAmbientSounds(tile);
        awaitedCenter = null;
    }

    private void TakeAtmosphere(KrSceneNodeObject data)
    {
        awaitedCenter = null;
        if (data.GlobalAmbientSoundData is { } atmosphere) SetGlobalAmbientSound(atmosphere.daytimeAtmoPath, atmosphere.nighttimeAtmoPath);
    }

    private KrLocalAmbientSound GetLocalAmbientSound(KrLocalAmbientSoundData data)
    {
        KrLocalAmbientSound sound = idleLocalSounds.TryPop(out KrLocalAmbientSound? idle) ? idle : KrLocalAmbientSound.CreateInstance();
        sound.Initialize(data);
        return sound;
    }

    /// <summary>One in each frame is enough: sounds come and go slowly.</summary>
    private void CheckNextLocalSound()
    {
        if (!KrAdministration.GameStarted || localSounds.Count == 0) return;
        // With 3 sounds the calls check 1, 2, 0, 1 and so on, so a longer list means a longer wait
        // for each sound.
        rangeCheckIndex = (rangeCheckIndex + 1) % localSounds.Count;
        localSounds[rangeCheckIndex].CheckInRange();
    }
}
