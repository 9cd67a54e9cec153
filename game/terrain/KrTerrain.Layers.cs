/*
 * Builds, stacks, merges and takes apart the ground layers of one terrain cell or truck bed. Init
 * makes either a base layer, which creates stackData and then the picture and collider, or an
 * upper layer, which shares the stackData of the layer below. Layers are chained through
 * underlyingTerrain and overlyingTerrain, and stackData.topTerrain must name the upper end, since
 * drawing starts there and sums heights downwards. AddTerrainOnTop lengthens the chain and may
 * merge two older layers; Unload closes the gap or, from the base, ends the stack.
 */
using Kr.MachineSystem;

namespace Kr.Scene.Terrain;

public sealed partial class KrTerrain
{
    /// <summary>An upper layer with less than this sum of heights is swept into the one below.</summary>
    private const double ThinnestLayer = 0.025;

    /// <summary>Sets up a new layer; false when its data could not be read and it lies flat at the base height.</summary>
    /// <param name="planar">The ground has no shape of its own but that of its file.</param>
    /// <param name="deltaReader">Its file, if there is one. The bed of a truck finds its own.</param>
    public bool Init(Vector2 size, Int2 textureResolution, Int2 index, int orientation, GroundType groundType, bool planar,
        float baseHeight, KrTerrain? underlyingTerrain, BinaryReader? deltaReader, KrBulkCargoComponent? cargoComponent)
    {
        this.groundType = groundType;
        this.underlyingTerrain = underlyingTerrain;
        this.cargoComponent = cargoComponent;
        isBaseTerrain = !underlyingTerrain;
        isVehicleTerrain = cargoComponent;
        TERRAIN_SIZE = size;
        TERRAIN_TEXTURE_SIZE = textureResolution;
        terrainIndex = index;
        // Metres per texel: 64 m over 256 texels gives 0.25.
        TERRAIN_RESOLUTION = size / new Vector2(textureResolution.x, textureResolution.y);
        encodedColorArray = GetDefaultData(textureResolution);
        FindFlow();
        // An upper layer leaves here, because place, picture and collider belong to the stack and
        // come with its base. Neither planar nor baseHeight affects it.
        if (underlyingTerrain)
        {
            StackUpon(underlyingTerrain);
            return deltaReader is null || Read(deltaReader);
        }

        stackData = new SharedStackData(this, orientation, baseHeight);
        // A bed replaces whatever reader was passed in; only a cell in the world gets a grid
        // position and neighbours.
        if (isVehicleTerrain) deltaReader = CreateHeightReaderForVehichleTerrain();
        else InitPlace();
        bool isRestored = InitializeTerrain(deltaReader, planar);
        // Heights must be filled in by now, since this draws the whole surface from them.
        InitPicture();
        InitCollider();
        SetDirtyHeights();
        return isRestored;
    }

    private void InitPlace()
    {
        SharedStackData s = stackData;
        // With cells of 50 m, index (2, -1) spans X 100 to 150 and Z -50 to 0, and its middle is
        // (125, 0, -25).
        s.minPosition = new(TERRAIN_SIZE.X * terrainIndex.x, 0, TERRAIN_SIZE.Y * terrainIndex.y);
        s.maxPosition = s.minPosition + new Vector3(TERRAIN_SIZE.X, 0, TERRAIN_SIZE.Y);
        s.midPosition = (s.minPosition + s.maxPosition) / 2;
        InitNeighbours();
    }

    /// <summary>
    /// Without a reader the fallback surface counts as success; after a failed read the same
    /// fallback is laid but the result is false.
    /// </summary>
    private bool InitializeTerrain(BinaryReader? reader, bool planar)
    {
        if (reader is not null && Read(reader)) return true;
        if (reader is null && !planar && !isVehicleTerrain)
            Log.Warning("Instantiating new terrain with base height. If this happens during play mode some terrain data was lost.");
        if (isVehicleTerrain && cargoComponent!.floor is { } floor) InitializeFloor(floor);
        else InitializeWithBaseHeight(BaseHeight);
        return reader is null;
    }

    private void InitializeWithBaseHeight(float baseHeight)
    {
        KrEncodedTerrainDataValue texel = KrEncodedTerrainDataValue.GetDefault();
        texel.height = baseHeight;
        Array.Fill(encodedColorArray, texel);
        // Volume is the sum of texel heights, not cubic metres: 100 texels at 2 m make 200.
        volume = (double)baseHeight * encodedColorArray.Length;
    }

    private void InitializeFloor(Func<float, float, float> floor)
    {
        for (int i = 0; i < encodedColorArray.Length; i++)
        {
            // Samples the middle of the texel: with Width 64, i = 67 is column 3, row 1, so 3.5
            // texels along X and 1.5 along Z.
            float x = MinPosition.X + (i % Width + 0.5f) * TERRAIN_RESOLUTION.X;
            float z = MinPosition.Z + (i / Width + 0.5f) * TERRAIN_RESOLUTION.Y;
            volume += encodedColorArray[i].height = floor(x, z);
        }
    }

    private void InitCollider()
    {
        Template? template = isVehicleTerrain ? cargoComponent!.terrainColliderTemplate : Manager.colliderTemplate;
        if (template is null) return;
        stackData.terrainCollider = KrTerrainCollider.CreateInstance(template, isVehicleTerrain ? Object : Manager.Object);
        stackData.terrainCollider.InitCollider(this);
    }

    /// <summary>Lies empty on the present top layer from now on.</summary>
    private void StackUpon(KrTerrain below)
    {
        stackData = below.stackData;
        groundStackIndex = (byte)(below.groundStackIndex + 1);
        below.overlyingTerrain = this;
        stackData.topTerrain = this;
        for (int i = 0; i < encodedColorArray.Length; i++)
        {
            KrEncodedTerrainDataValue under = below.encodedColorArray[i];
            // Height 0 leaves the summed ground height unchanged. Of the state only UNDIGABLE is
            // kept, so the new layer does not hide that mark.
            encodedColorArray[i] = under with { height = 0, state = under.state & TerrainDataState.UNDIGABLE };
        }
    }

    private KrTerrain CreateLayer(GroundType type, BinaryReader? reader)
    {
        KrTerrain top = stackData.topTerrain, layer = CreateInstance(isVehicleTerrain ? cargoComponent!.Object : Manager.Object);
        layer.Init(TERRAIN_SIZE, TERRAIN_TEXTURE_SIZE, terrainIndex, stackData.orientation, type, false, 0, top, reader, cargoComponent);
        return layer;
    }

    /// <summary>Makes a new top layer. No more than two layers of one type stay in a stack.</summary>
    private void AddTerrainOnTop(GroundType type)
    {
        CreateLayer(type, null);
        // A bed showing only its floor is not drawn; the new layer makes it visible.
        ShowRenderer();
        KrTerrain? higher = null;
        // Starts below this layer, so the new one is not counted: with sand, clay, sand, clay
        // (this) and new sand, the two older sands become one.
        for (KrTerrain? layer = underlyingTerrain; layer; layer = layer.underlyingTerrain)
        {
            if (layer.groundType != type) continue;
            if (!higher)
            {
                higher = layer;
                continue;
            }
            // The base must survive, as unloading it would take the whole stack. Otherwise the
            // smaller volume moves, and a tie goes to the lower layer.
            if (layer.isBaseTerrain || higher.volume <= layer.volume) higher.MergeInto(layer);
            else layer.MergeInto(higher);
            Log.Warning($"there were too many terrains of type {type}. A Terrain was removed.");
            return;
        }
    }

    /// <summary>Gives all material to another layer and goes.</summary>
    private void MergeInto(KrTerrain layer)
    {
        for (int i = 0; i < encodedColorArray.Length; i++)
        {
            KrEncodedTerrainDataValue texel = encodedColorArray[i];
            // Texels without material are skipped, so their state is not handed on.
            if (texel.height <= 0) continue;
            layer.ChangeHeight(i, texel.height);
            layer.encodedColorArray[i].AddState(texel.state);
        }
        Unload(false);
    }

    /// <summary>Takes the layer away with its material; the lowest one takes the whole stack along.</summary>
    /// <param name="recursive">With all layers above it.</param>
    public void Unload(bool recursive)
    {
        // Layers go from the top down, the base last, because each Unstack still redraws into the
        // shared maps that UnloadStack destroys.
        if ((recursive || isBaseTerrain) && overlyingTerrain) overlyingTerrain.Unload(true);
        if (Manager) Manager.UnregisterFromTerrainUpdateEvent(update);
        if (isBaseTerrain) UnloadStack();
        else Unstack();
        Object.Destroy();
    }

    private void Unstack()
    {
        KrTerrain below = underlyingTerrain!;
        below.overlyingTerrain = overlyingTerrain;
        below.MarkAsChanged(); // the file still holds the layer
        if (overlyingTerrain)
        {
            overlyingTerrain.underlyingTerrain = below;
            overlyingTerrain.StackIndex = groundStackIndex;
        }
        else stackData.topTerrain = below;
        // Needs the new topTerrain: a bed left with only its floor is hidden again.
        ShowRenderer();
        stackData.hasNewShape = true;
        stackData.topTerrain.SetTextureData();
        stackData.topTerrain.SetDirtyHeights();
    }

    private void UnloadStack()
    {
        StopCheckConditionRoutine();
        RemoveConditionIndicator();
        if (stackData.conditionTexture is { } wanted) wanted.Destroy();
        // Must precede destroying the height map, which the neighbours' pictures use until they
        // are told to show their own edge instead.
        RemoveAsNeighbour();
        if (stackData.terrainCollider) stackData.terrainCollider.Object.Destroy();
        stackData.heightMap.Destroy();
        stackData.materialMap.Destroy();
        // The splat map is shared by a square of cells and goes only with the last of them.
        if (!isVehicleTerrain) LeaveSplatMap();
    }

    protected override void OnDestroy()
    {
        // Also covers a layer destroyed without Unload.
        if (Manager) Manager.UnregisterFromTerrainUpdateEvent(update);
        base.OnDestroy();
    }
}
