using Kr.Pooling;
using Kr.Pooling.DynamicObject;
using Kr.Sound;
using Kr.VisualFx;

namespace Kr.Persistence;

/// <summary>
/// All that stands in a tile of the world, on a construction site in one of its states, or in an extension of a homebase.
/// </summary>
public sealed class KrSceneNodeObject
{
    /// <summary>Each kind lies in a folder of its name.</summary>
    public enum NodeDataType { ConstructionSite = 0, FinalState = 1, HomebaseExtension = 2, TileData = 3 }

    public NodeDataType datatype = NodeDataType.TileData;

    /// <summary>The ground, and whatever else each tile has a mesh of its own for.</summary>
    public List<KrMeshNodeData>? meshNodes;

    public List<KrDynamicCollider>? dynamicCollider;
    public List<KrLocalAmbientSoundData>? ambientSounds;
    public KrGlobalAmbientSoundData? globalAmbientSoundData;
    public List<KrStreetLampData>? streetLamps;
    public List<KrLocalParticleEffectData>? particleEffects;
    public KrVegetationNodeData? vegetationNode;
    public KrDynamicObjectNodeData? dynamicObjectNode;

    /// <summary>What wheels and feet stand on: its triangles are met by everything.</summary>
    public List<KrGroundData>? ground;

    /// <summary>Buildings, lamps, fences: things that share their meshes with others of their kind.</summary>
    public List<KrSceneryData>? scenery;

    public List<KrMeshNodeData>? MeshNodes => meshNodes;

    public List<KrDynamicCollider>? DynamicCollider => dynamicCollider;

    public List<KrLocalAmbientSoundData>? AmbientSounds => ambientSounds;

    public KrGlobalAmbientSoundData? GlobalAmbientSoundData => globalAmbientSoundData;

    public List<KrStreetLampData>? StreetLamps => streetLamps;

    public List<KrLocalParticleEffectData>? ParticleEffects => particleEffects;

    public KrVegetationNodeData? VegetationNode => vegetationNode;

    public KrDynamicObjectNodeData? DynamicObjectNode => dynamicObjectNode;

    public bool HasMeshNodes => meshNodes is { Count: > 0 };

    public bool HasCollider => dynamicCollider is { Count: > 0 };

    public bool HasAmbientSounds => ambientSounds is { Count: > 0 };

    [Unused] public bool HasStreetLampFlares => streetLamps is { Count: > 0 };

    [Unused] public bool HasEffects => particleEffects is { Count: > 0 };

    public bool HasVegetationNode => vegetationNode is not null && vegetationNode.IsValid();

    public bool HasDynamicNode => dynamicObjectNode is not null && dynamicObjectNode.IsValid();

    /// <summary>Where the resources have it: "TileData/Tile_3_-2".</summary>
    public static string PathOf(Int2 tile) => $"{NodeDataType.TileData}/Tile_{tile.x}_{tile.y}";

    /// <summary>What one of the two lacks is not compared, and neither are loose objects.</summary>
    public bool Equals(KrSceneNodeObject? other) =>
        other is not null && datatype == other.datatype
        && AreEqual(meshNodes, other.meshNodes, static (a, b) => a.Equals(b))
        && AreEqual(dynamicCollider, other.dynamicCollider, static (a, b) => a.Equals(b))
        && AreEqual(streetLamps, other.streetLamps, ReferenceEquals)
        && AreEqual(ambientSounds, other.ambientSounds, static (a, b) => a.Equals(b))
        && AreEqual(particleEffects, other.particleEffects, ReferenceEquals)
        && (globalAmbientSoundData is null || other.globalAmbientSoundData is null
            || globalAmbientSoundData.Equals(other.globalAmbientSoundData))
        && (vegetationNode is null || other.vegetationNode is null || vegetationNode.Equals(other.vegetationNode));

    public override bool Equals(object? obj) => obj is KrSceneNodeObject other && Equals(other);

    public override int GetHashCode() => (int)datatype;

    private static bool AreEqual<T>(List<T>? one, List<T>? other, Func<T, T, bool> areEqual)
    {
        if (one is null || other is null) return true;
        if (one.Count != other.Count) return false;
        for (int i = 0; i < one.Count; i++)
            if (!areEqual(one[i], other[i])) return false;
        return true;
    }
}
