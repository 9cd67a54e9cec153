using Kr.Localization;
using Kr.Mission;
using Kr.Scene.Terrain;
using Kr.Sound;

namespace Kr.MachineSystem;

// What becomes of the material where its grains land. A bed counts its load in units that are worth as many cubic metres as the skills say;
// buckets and augers count real ones.
public partial class KrUnloadComponent
{
    private const double BedPortion = 0.5;
    private const float SoundEventDelay = 0.2f;

    /// <summary>Seconds for which nothing must come to lie: at an area's edge some grains fall beside it.</summary>
    private const double Patience = 1;

    private enum Landing
    {
        /// <summary>Nothing was laid, for a reason that the player needs no message for.</summary>
        Over,
        Nothing, Laid,
    }

    /// <summary>Grains have hit something.</summary>
    /// <param name="collisionEvents">Where.</param>
    public void OnParticleCollision(SceneObject target, List<Vector3> collisionEvents)
    {
        if (!fillStateProvider.IsAlive() || !target) return;
        if (target.Layer != (int)KrLayer.DigableGround)
        {
            // Nothing lands on a street. An auger can be shaken over anything; forms, drums and buckets take concrete only.
            if (target.Layer == (int)KrLayer.Default || isDrillingComp || KrConcretePouringComponent.TakesConcrete(target)) TellCannot();
            return;
        }
        Landing landing = target.Get<KrGravelPlantGatherer>() is { } plant ? GiveTo(plant, collisionEvents)
            : target.Get<KrBulkCargoWrapperComponent>() is { } beds ? GiveTo(beds, collisionEvents)
            : LayOnTerrain(collisionEvents);
        if (landing == Landing.Laid)
        {
            soundData.soundVelocity = 1;
            lastUnloadTimer = Clock.Now;
            lastWasted = double.NegativeInfinity;
            if (isHeldBack) Pour(fillStateProvider.ContainedMaterial);
            if (particleFx) particleFx.DoGroundDust(fillStateProvider.ContainedMaterial);
            if (KrSoundManager.Instance) KrSoundManager.Instance.ReportPlayerAction();
        }
        else if (landing == Landing.Nothing) TellCannot();
    }

    /// <summary>What a planer has milled off may fall anywhere.</summary>
    private void TellCannot()
    {
        if (fillStateProvider is KrRoadPaveComponent || fillStateProvider!.FillState <= 0) return;
        if (Clock.Now - lastWasted > Patience) wastedSince = Clock.Now; // another load, or something has come to lie since
        lastWasted = Clock.Now;
        if (Clock.Now - wastedSince < Patience) return;
        refusals.Tell(KrText.cantUnloadHere);
        if (bulkCargoComponent) HoldBack();
    }

    /// <summary>The load stays in the bed, and so nothing is seen to pour out of it, until some comes to lie again.</summary>
    private void HoldBack()
    {
        isHeldBack = true;
        if (particleFx) particleFx.Stop();
    }

    private void Pour(GroundType material)
    {
        isHeldBack = false;
        if (particleFx) particleFx.Play(material);
    }

    private bool IsEmpty => fillStateProvider!.FillState <= 0 || fillStateProvider.ContainedMaterial == GroundType.NONE;

    private Landing GiveTo(KrGravelPlantGatherer plant, List<Vector3> events)
    {
        Landing landing = Landing.Nothing;
        foreach (Vector3 at in events)
        {
            hitPosition = at;
            soundData.soundState = 0;
            GroundType material = fillStateProvider!.ContainedMaterial;
            if (!bulkCargoComponent || IsEmpty || plant.UnloadMaterial != material && plant.UnloadMaterial != GroundType.NONE) continue;
            plant.AddVolume(bulkCargoComponent.SubtractVolume(-BedPortion) * earthCapacityFactor, material, machine.data.machineID);
            landing = Landing.Laid;
        }
        return landing;
    }

    private Landing GiveTo(KrBulkCargoWrapperComponent beds, List<Vector3> events)
    {
        KrMissionManager.Gifts?.Pass(machine, beds.machine); // what a mission has given stays so in the next machine
        Landing landing = Landing.Nothing;
        foreach (Vector3 at in events)
        {
            if (!beds.CanLoad(fillStateProvider!.ContainedMaterial)) continue;
            hitPosition = at;
            if (!bulkCargoComponent || IsEmpty) continue;
            bulkCargoComponent.lockFlowByFillstate = beds.FillState >= 1;
            if (bulkCargoComponent.lockFlowByFillstate)
            {
                if (landing == Landing.Nothing) landing = Landing.Over;
                continue;
            }
            TellOfHollow(beds.FillState);
            beds.CurrentFillAmount += bulkCargoComponent.SubtractVolume(-BedPortion) * cargoWrapperVolumeMultiplier;
            landing = Landing.Laid;
        }
        return landing;
    }

    private Landing LayOnTerrain(List<Vector3> events)
    {
        Landing landing = Landing.Nothing;
        foreach (Vector3 at in events)
        {
            if (IsEmpty) return Landing.Over;
            hitPosition = at;
            KrTerrainTextureIndex inBed = KrTerrainManager.GetDynamicTerrainTextureIndices(at);
            // A tipped bed hangs over its own heap.
            if (inBed.terrain && inBed.terrain.cargoComponent != bulkCargoComponent)
            {
                if (!LayInBed(inBed)) return Landing.Over;
                landing = Landing.Laid;
                continue;
            }
            GroundType type = SiteTypeOf(fillStateProvider!.ContainedMaterial);
            if (type == GroundType.NONE) continue;
            if (!KrTerrainManager.GetStaticTerrainAtWorldPosition(at, out KrTerrain? site)) return Landing.Over;
            if (!LayOnSite(at, site, type)) continue;
            soundData.soundState = 0;
            landing = Landing.Laid;
        }
        return landing;
    }

    /// <summary>An empty bed booms under what falls into it, and the first loads dampen it most.</summary>
    private void TellOfHollow(float fillState) => soundData.soundState = MathF.Pow(1 - fillState, 3);

    /// <summary>False when the bed does not take it.</summary>
    private bool LayInBed(KrTerrainTextureIndex at)
    {
        KrBulkCargoComponent bed = at.terrain!.cargoComponent!;
        KrMissionManager.Gifts?.Pass(machine, bed.machine);
        GroundType material = fillStateProvider!.ContainedMaterial;
        double room = bed.MaxFillAmount - bed.CurrentFillAmount;
        bool isMixed = bed.ContainedMaterial != GroundType.NONE && bed.ContainedMaterial != material;
        if (room <= 0 || isMixed)
        {
            refusals.Tell(room <= 0 ? KrText.dumperFull : KrText.dontMixBulk);
            if (particleFx) particleFx.Stop();
            return false;
        }
        double units = bulkCargoComponent ? bulkCargoComponent.SubtractVolume(-Math.Min(BedPortion, room))
            : Math.Min(particleValue, fillStateProvider.CurrentFillAmount) / earthCapacityFactor;
        double area = at.terrain!.HeightToVolumeMultiplier, laid = 0;
        Int2 size = at.terrain.TERRAIN_TEXTURE_SIZE;
        for (int i = 0; i < spread; i++)
            for (int j = 0; j < spread; j++)
            {
                int x = at.x + i - spread / 2, y = at.y + j - spread / 2;
                if (x < 0 || y < 0 || x >= size.x || y >= size.y || bed.FillState >= 1) continue;
                laid += at.terrain.TopTerrain.SetHeightDeltaAtTextureIndex(x, y, (float)(units / area * gaussKernel[i, j]),
                    material, true) * area;
            }
        bed.RefreshFillstate();
        TellOfHollow(bed.FillState);
        if (!bulkCargoComponent) TakeFromHolder(laid * earthCapacityFactor);
        else if (units > laid) bulkCargoComponent.AddVolume(units - laid);
        return true;
    }

    private bool LayOnSite(Vector3 at, KrTerrain site, GroundType type)
    {
        const float Texel = KrTerrainManager.SITE_TERRAIN_RESOLUTION;
        double volume = 0;
        if (bulkCargoComponent)
        {
            volume = bulkCargoComponent.SubtractVolume(-BedPortion) * earthCapacityFactor;
            bulkCargoComponent.lockFlowByUndiggable = false;
        }
        else if (diggingComponent || isDrillingComp) volume = Math.Min(particleValue, fillStateProvider!.CurrentFillAmount);

        double area = site.HeightToVolumeMultiplier, laid = 0;
        bool hasLaid = false;
        for (int i = 0; i < spread; i++)
            for (int j = 0; j < spread; j++)
            {
                Vector3 place = at + new Vector3(i - spread / 2, 0, j - spread / 2) * Texel;
                if (IsUndigable(place)) continue;
                float height = (float)(volume / area * gaussKernel[i, j]);
                laid += KrTerrainManager.SetHeightDeltaAtWorldPosition(place, height, type, false) * area;
                KrTerrainManager.RemoveStateAtWorldPosition(place, TerrainDataState.QUAD_STEEPNESS, true);
                Loosen(place);
                if (height > particleValue * 0.2f) KrTerrainManager.AddStateAtWorldPosition(place, TerrainDataState.TOUCHED, false);
                hasLaid = true;
            }

        if (bulkCargoComponent)
        {
            if (volume - laid <= 0.001 * area) return hasLaid;
            bulkCargoComponent.AddVolume((volume - laid) / earthCapacityFactor);
            bulkCargoComponent.lockFlowByUndiggable = true;
        }
        else TakeFromHolder(laid);
        return hasLaid;
    }

    /// <summary>
    /// Round a bore the ground is made to stand, and what falls there would grow into a spike as high as a machine. Only the wall of the
    /// hole itself goes on standing.
    /// </summary>
    private static void Loosen(Vector3 place)
    {
        if ((KrTerrainManager.GetStateAtWorldPosition(place) & TerrainDataState.EXCAVATED) == 0)
            KrTerrainManager.RemoveStateAtWorldPosition(place, TerrainDataState.HARDCORE_STEEPNESS, false);
    }

    /// <summary>A crumb that is left goes too: it would be too thin to lie anywhere.</summary>
    private void TakeFromHolder(double volume)
    {
        const double Crumb = 0.0005;
        double left = fillStateProvider!.CurrentFillAmount - volume;
        fillStateProvider.CurrentFillAmount = left < Crumb ? 0 : left;
    }
}
