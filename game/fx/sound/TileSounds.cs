/*
 * Keeps the local sounds of each added tile until Remove or Clear, and passes the centre tile's
 * day and night atmosphere to ambience. Sound objects circulate: Take prefers an idle one to a new
 * one, and Remove unloads it and lays it back on the stack.
 */
using Kr.Persistence;
using Kr.Scene.GridSystem;

namespace Kr.Sound;

/// <summary>What the tiles round the player sound like.</summary>
internal sealed class TileSounds(Ambience ambience)
{
    private readonly Dictionary<Int2, List<KrLocalAmbientSound>> byTile = [];
    /// <summary>
    /// Holds the same objects as the lists in byTile. Add and Remove change both together, or
    /// CheckNext would go on checking unloaded sounds.
    /// </summary>
    private readonly List<KrLocalAmbientSound> all = [];
    private readonly Stack<KrLocalAmbientSound> idle = [];

    /// <summary>The player's tile while its data is still to come.</summary>
    private Int2? awaitedCenter;

    private int rangeCheckIndex;

    public void OnTileLoaded(Int2 tile, KrSceneNodeObject data)
    {
        if (awaitedCenter == tile) TakeAtmosphere(data);
        if (data.HasAmbientSounds) Add(tile, data.AmbientSounds!);
    }

    public void OnCenter(Int2 tile)
    {
        awaitedCenter = tile;
        if (KrPersistenceManager.Instance.LoadedDataOf(tile) is { } data) TakeAtmosphere(data);
    }

    /// <summary>A tile that is known already keeps its sounds.</summary>
    public void Add(Int2 tile, List<KrLocalAmbientSoundData> sounds)
    {
        // A second list would replace the first in byTile, and the first one's sounds would stay
        // in all, out of Remove's reach.
        if (!SoundMixer.HasDevice || byTile.ContainsKey(tile)) return;
        byTile[tile] = sounds.ConvertAll(Take);
        all.AddRange(byTile[tile]);
    }

    public void Remove(Int2 tile)
    {
        if (!byTile.Remove(tile, out List<KrLocalAmbientSound>? sounds)) return;
        foreach (KrLocalAmbientSound sound in sounds)
        {
            all.Remove(sound);
            sound.Unload();
            idle.Push(sound);
        }
    }

    public void Clear()
    {
        foreach (Int2 tile in byTile.Keys.ToArray()) Remove(tile);
        awaitedCenter = null;
    }

    private void TakeAtmosphere(KrSceneNodeObject data)
    {
        // Cleared even if the data names no atmosphere; then ambience is left as it is.
        awaitedCenter = null;
        if (data.GlobalAmbientSoundData is { } atmosphere) ambience.Set(atmosphere.daytimeAtmoPath, atmosphere.nighttimeAtmoPath);
    }

    private KrLocalAmbientSound Take(KrLocalAmbientSoundData data)
    {
        KrLocalAmbientSound sound = idle.TryPop(out KrLocalAmbientSound? known) ? known : KrLocalAmbientSound.CreateInstance();
        sound.Initialize(data);
        return sound;
    }

    /// <summary>One in each frame is enough: sounds come and go slowly.</summary>
    public void CheckNext()
    {
        // An empty list must stop here, since the remainder below would divide by zero.
        if (!KrAdministration.GameStarted || all.Count == 0) return;
        // The index isn't reset when sounds go; the remainder brings it back into range. At 7 with
        // 3 sounds left, 8 % 3 gives 2.
        rangeCheckIndex = (rangeCheckIndex + 1) % all.Count;
        all[rangeCheckIndex].CheckInRange();
    }
}
