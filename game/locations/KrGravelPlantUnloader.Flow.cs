using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Scene.Terrain;
using Kr.UI;
using Kr.VisualFx;

namespace Kr;

// The material falls as unseen grains, each of which brings a portion. An effect shows it to the player.
public partial class KrGravelPlantUnloader
{
    private const float GrainsPerSecond = 30, SoundTail = 0.5f, Full = 0.9999f;

    /// <summary>Cubic metres that a grain brings.</summary>
    public static float vertexVolume = 0.1f;

    public ParticleType particleType = ParticleType.ShovelUnloadSoilSmall;

    /// <summary>Edge of the heap that a grain makes, in texels: an odd number.</summary>
    public int pileSpread = 7;

    private KrGrainEmitter grains = null!;
    private double[,] gaussKernel = new double[0, 0];
    private SceneObject? effect;
    private Particles? mud, rocks, dust, groundDust;
    private double lastUnload = double.MinValue;

    /// <summary>The machine was moved below the chute just now, which must not end the flow.</summary>
    private bool justSetMachine;

    private void SetupFlow()
    {
        gaussKernel = KrImageBlur.CalculateKernel(pileSpread, pileSpread / 3);
        grains = Object.GetOrAdd<KrGrainEmitter>();
        grains.rate = GrainsPerSecond;
        grains.startSpeed = 0;
        grains.emits = false;
        grains.collidesWith = KrLayerManager.SolidObjects;
        grains.onHit = OnGrainsLanded;
    }

    public void Unload(bool enable)
    {
        if (justSetMachine)
        {
            justSetMachine = false;
            return;
        }
        if (enable) Open();
        else Close();
    }

    private void Open()
    {
        if (activeFillStateProvider.IsAlive() && activeFillStateProvider.FillState >= Full)
        {
            KrUIWindowController.ShowMessageWindow(KrText.dumperFull, 3, MessageID);
            return;
        }
        if (!CanPayForSome()) return;
        if (KrMissionManager.IsOfRunningLesson(activeMachine))
            KrMissionManager.CurrentMission!.Gifts.Note(KrMachineManager.Instance.GetMachine(activeMachine)!);
        IsUnLoading = true;
        grains.emits = true;
        payTimer ??= StartRoutine(PayTimer());
        if (suppliedMaterial == GroundType.CONCRETE) Align();
        if (!effect) SetupParticleFx();
        ShowFlow(true);
        OfferFilling();
    }

    private void Close()
    {
        if (!IsUnLoading) return;
        IsUnLoading = false;
        grains.emits = false;
        ShowFlow(false);
        if (ActiveUnloader == this && KrAdministration.GameStarted) OfferFilling();
    }

    /// <summary>Moves a mixer so that its drum stands right below the chute, along the lane.</summary>
    private void Align()
    {
        KrMachine? current = KrMachineManager.CurrentMachine;
        KrConcreteGathererComponent? drum = current ? DrumOf(current) : null;
        if (!drum) return;
        Transform body = current!.MainTransform!;
        Vector3 along = Vector3.Dot(body.Forward, Transform.Forward) > 0 ? Transform.Forward : -Transform.Forward;
        Quaternion turn = Turn.Look(along with { Y = 0 });
        Vector3 toDrum = body.ToLocalPoint(drum.Transform.Position) with { Y = 0 };
        Vector3 place = origin with { Y = body.Position.Y } - Vector3.Transform(toDrum, turn);
        current.SetObject(place, turn, SetObjectParams.IgnoreCenterOffset, ResetObjectType.SetPosition);
        justSetMachine = true;
    }

    private void SetupParticleFx()
    {
        effect = KrParticlePool.Borrow(particleType);
        if (!effect || effect.Get<KrUnloadParticleReference>() is not { } parts) return;
        effect.Transform.SetPose(origin, Quaternion.Identity);
        mud = parts.main;
        rocks = parts.rocks;
        dust = parts.dust;
        groundDust = parts.groundDust;
        if (suppliedMaterial != GroundType.CONCRETE)
            foreach (Particles? falling in new[] { mud, rocks, dust })
                if (falling) falling.StartSpeed = 1;
        ShowFlow(false);
    }

    private void ShowFlow(bool value)
    {
        foreach (Particles? part in new[] { mud, rocks, dust, groundDust })
        {
            if (!part) continue;
            part.Emits = value;
            if (value) part.Play();
        }
    }

    private void OnGrainsLanded(SceneObject target, List<Vector3> places)
    {
        KrLayer wanted = suppliedMaterial == GroundType.CONCRETE ? KrLayer.PavingGround : KrLayer.DigableGround;
        if (!target || target.Layer != (int)wanted) return;
        KrConcreteGathererComponent? drum = target.GetInParents<KrConcreteGathererComponent>();
        foreach (Vector3 place in places)
        {
            // One that falls on after the flow has ended still counts: it was in the air, and is paid.
            if (!CanPayForMore()) return;
            if (!(drum ? Fill(drum) : LayInBed(place))) return;
        }
    }

    private bool Fill(KrConcreteGathererComponent drum)
    {
        if (drum.FillState >= 1)
        {
            End(KrText.containerFull);
            return false;
        }
        double room = drum.MaxFillAmount - drum.CurrentFillAmount;
        float portion = (float)Math.Min(vertexVolume, room);
        drum.CurrentFillAmount += portion;
        Deliver(portion);
        return true;
    }

    private bool LayInBed(Vector3 place)
    {
        KrTerrainTextureIndex at = KrTerrainManager.GetDynamicTerrainTextureIndices(place);
        if (!at.terrain || !at.terrain.cargoComponent) return false;
        KrBulkCargoComponent bed = at.terrain.cargoComponent;
        if (bed.FillState >= Full || !bed.CanLoad(suppliedMaterial))
        {
            End(KrText.dumperFull);
            return false;
        }
        Deliver(Pile(at, bed));
        bed.RefreshFillstate();
        if (groundDust) groundDust.Transform.SetPose(place, Turn.Look(Vector3.UnitY, Vector3.UnitZ));
        return true;
    }

    /// <summary>
    /// Heaps a portion up round a texel, and gives the cubic metres that lie there now. What would fall beside the bed lies inside, too, so
    /// that the player gets all that is paid. A bed counts in units that are worth as much as the skills say.
    /// </summary>
    private float Pile(KrTerrainTextureIndex at, KrBulkCargoComponent bed)
    {
        KrTerrain load = at.terrain!;
        Int2 size = load.TERRAIN_TEXTURE_SIZE;
        int left = at.x - pileSpread / 2;
        int front = at.y - pileSpread / 2;
        var from = new Int2(Math.Max(0, left), Math.Max(0, front));
        var to = new Int2(Math.Min(size.x, left + pileSpread), Math.Min(size.y, front + pileSpread));
        double inside = 0;
        for (int y = from.y; y < to.y; y++)
            for (int x = from.x; x < to.x; x++) inside += gaussKernel[x - left, y - front];

        float capacity = KrSkillSystem.SkillProperties.GetEarthCapacityFactor();
        double units = Math.Min(vertexVolume / capacity, bed.MaxFillAmount - bed.CurrentFillAmount);
        double height = units / load.HeightToVolumeMultiplier / inside;
        double laid = 0;
        for (int y = from.y; y < to.y; y++)
            for (int x = from.x; x < to.x; x++)
            {
                float delta = (float)(height * gaussKernel[x - left, y - front]);
                laid += load.TopTerrain.SetHeightDeltaAtTextureIndex(x, y, delta, suppliedMaterial, true);
            }
        return (float)(laid * load.HeightToVolumeMultiplier * capacity);
    }

    /// <summary>What is still in the air then says nothing any more.</summary>
    private void End(KrText reason)
    {
        if (!IsUnLoading) return;
        KrUIWindowController.ShowMessageWindow(reason, 3, MessageID);
        Unload(false);
    }
}
