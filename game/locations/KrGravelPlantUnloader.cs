using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Scene.Terrain;
using Kr.Sound;
using Kr.UI;

namespace Kr;

/// <summary>
/// A chute of a gravel plant, which pours its material into the machine below it. The player is charged when no more has fallen for some
/// seconds.
/// </summary>
public partial class KrGravelPlantUnloader : KrGravelPlantArea
{
    /// <summary>How far below the chute a machine may stand, and how near the drum of a mixer must be.</summary>
    private const float Depth = 20, DistanceOfMixer = 4;

    private static readonly int belowChute =
        KrLayerManager.Mask(KrLayer.M_CompIgnore, KrLayer.DigableGround, KrLayer.PavingGround, KrLayer.M_CompIgnore_Active);

    private static readonly List<KrGravelPlantUnloader> allUnloaders = [];

    public GroundType suppliedMaterial;
    public KrDummyLoopAudioSource? unloadSound;
    public float unloadSoundTargetVolume = 0.5f;

    /// <summary>Swings out to beds that stand beside the chute; without one they have to stand right below.</summary>
    public KrChuteSpout? spout;

    /// <summary>Where the chute's mouth is while nobody stands beside it, and where it is now.</summary>
    private Vector3 hangsAt, origin;

    private KrMachine.MachineID activeMachine;
    private IKrFillState? activeFillStateProvider;

    /// <summary>The one that the player's machine stands under.</summary>
    public static KrGravelPlantUnloader? ActiveUnloader { get; private set; }

    public static bool IsAnyUnloading => allUnloaders.Exists(static unloader => unloader.IsUnLoading);

    public bool IsUnLoading { get; private set; }

    /// <summary>A machine that takes the material stands below.</summary>
    public bool CanUnload => onPosition;

    public override void Init()
    {
        base.Init();
        KrEvents.GamePaused += OnGamePaused;
        allUnloaders.AddIfNotContained(this);
        IsUnLoading = false;
        hangsAt = origin = Transform.Position;
        SetupFlow();
        if (!unloadSound) return;
        unloadSound.loop = true;
        unloadSound.volume = 0;
        unloadSound.dopplerLevel = 0.3f;
    }

    protected override void OnDestroy()
    {
        allUnloaders.Remove(this);
        KrEvents.GamePaused -= OnGamePaused;
        if (ActiveUnloader == this) ActiveUnloader = null;
        base.OnDestroy();
    }

    public static void StopAllUnloaders()
    {
        foreach (KrGravelPlantUnloader unloader in allUnloaders) unloader.Unload(false);
    }

    /// <summary>Looks who stands below.</summary>
    public override void OnUpdate()
    {
        if (!KrMachineManager.CurrentMachine) return;
        bool wasActive = ActiveUnloader == this;
        onPosition = false;
        if (suppliedMaterial == GroundType.CONCRETE) LookForMixer();
        else
        {
            SwingOut();
            LookForBed();
        }
        if (spout) spout.IsUsed = onPosition;
        justSetMachine = false;
        Sound();
        if (ActiveUnloader != this) return;
        if (!onPosition) ClearActiveUnloader();
        else if (!wasActive) OfferFilling();
    }

    private void SwingOut()
    {
        if (!spout) return;
        KrMachine current = KrMachineManager.CurrentMachine!;
        KrBulkCargoComponent? bed = BedBeside(current);
        if (!bed && current.HasConnectedPassiveCoupling) bed = BedBeside(current.ConnectedPassiveMachine!);
        origin = spout.Swing(bed);
        Transform.Position = origin;
        if (effect) effect.Transform.Position = origin;
    }

    private KrBulkCargoComponent? BedBeside(KrMachine machine)
    {
        foreach (IKrFillState holder in machine.fillStateProvider)
            if (holder is KrBulkCargoComponent bed && bed.CanLoad(suppliedMaterial) && KrChuteSpout.Reaches(hangsAt, bed)) return bed;
        return null;
    }

    private void LookForBed()
    {
        bool isGround = Physics.Raycast(origin, -Vector3.UnitY, out RayHit hit, Depth, belowChute, TriggerQuery.Hit)
            && hit.Collider.Object.Layer == (int)KrLayer.DigableGround;
        KrBulkCargoComponent? bed = isGround ? BedOf(hit.Collider.Object) : null;
        if (!bed || !bed.machine.IsActive) Unload(false); // it has driven on, or was left there
        else if (bed.CanLoad(suppliedMaterial)) Serve(bed, bed.machine.data.machineID);
    }

    /// <summary>The load of a bed is ground of its own, which may hang elsewhere in the scene than the bed.</summary>
    private static KrBulkCargoComponent? BedOf(SceneObject hit)
    {
        KrBulkCargoComponent? bed = hit.GetInParents<KrBulkCargoComponent>();
        if (bed) return bed;
        KrTerrain? load = hit.GetInParents<KrTerrain>();
        return load ? load.cargoComponent : null;
    }

    /// <summary>The drum of the player's machine, or of what it tows.</summary>
    private void LookForMixer()
    {
        KrMachine current = KrMachineManager.CurrentMachine!;
        KrConcreteGathererComponent? drum = DrumOf(current);
        if (!drum && current.HasConnectedPassiveCoupling) drum = DrumOf(current.ConnectedPassiveMachine!);
        if (drum && Vector3.DistanceSquared(drum.Transform.Position, origin) < DistanceOfMixer * DistanceOfMixer)
            Serve(drum, current.data.machineID);
        else
        {
            Unload(false);
            activeFillStateProvider = null;
        }
    }

    private static KrConcreteGathererComponent? DrumOf(KrMachine machine) =>
        machine.machineComponents.OfType<KrConcreteGathererComponent>().FirstOrDefault();

    private void Serve(IKrFillState holder, KrMachine.MachineID machine)
    {
        onPosition = true;
        ActiveUnloader = this;
        activeFillStateProvider = holder;
        activeMachine = machine;
    }

    private void Sound()
    {
        if (!unloadSound) return;
        float target = Clock.Now - lastUnload > SoundTail ? 0 : unloadSoundTargetVolume;
        unloadSound.volume = float.Lerp(unloadSound.volume, target, MathF.Min(1, Clock.Delta));
        unloadSound.Play();
    }

    /// <summary>Names the key, what comes out and what it costs, before anybody has paid for it.</summary>
    private void OfferFilling()
    {
        KrUIHUDController.RemoveHelpItem(KrUIHUDHelpController.HelpType.LocationMenu);
        KrUIHUDHelpTemplate? line = KrUIHUDController.AddHelpItem(KrUIHUDHelpController.HelpType.FillMachine,
            IsUnLoading ? KrText.hud_StopFilling : KrText.HUDHelpItems_FillMachine, KrMenuControllerButtons.A);
        if (line && !IsUnLoading && !KrMissionManager.IsOfRunningLesson(activeMachine)) line.Say(TellPrice);
    }

    private string TellPrice()
    {
        int price = KrMoney.Round(KrEconomyManager.Instance.GetBulkCargoCost(1, suppliedMaterial));
        string money = KrUIHelper.GetMoneyString(price, KrUIHelper.KrColorFormat.Disabled, unsigned: true, showCurrencySymbol: true);
        return KrText.hud_FillPrice.Translate(KrTextManager.GetTranslation(suppliedMaterial), money.Trim());
    }

    /// <summary>The player's machine is no longer below a chute.</summary>
    public void ClearActiveUnloader()
    {
        ActiveUnloader = null;
        if (!KrAdministration.GameStarted) return;
        KrUIHUDController.RemoveHelpItem(KrUIHUDHelpController.HelpType.FillMachine);
        if (KrMachineManager.CurrentMachine)
            KrUIHUDController.CheckLocationHelpItem(KrMachineManager.CurrentMachineData!, KrUIHUDHelpController.HelpType.LocationMenu,
                KrMenuControllerButtons.A);
    }

    public override void OnMachineLocationToggle(KrMachineLocationToggleArgs args)
    {
        base.OnMachineLocationToggle(args);
        if (!IsHere(args.location) || args.value) return;
        onPosition = false;
        ClearActiveUnloader();
        Unload(false);
        activeFillStateProvider = null;
    }

    public override void Reset()
    {
        ClearActiveUnloader();
        UnregisterFromUpdate();
        payTimer?.Stop();
        payTimer = null;
        justSetMachine = false;
        Unload(false);
        Settle();
        payCooldown = 0;
        deliveredVolume = 0;
        activeMachine = KrMachine.MachineID.Undefined;
        activeFillStateProvider = null;
    }
}
