using System.Collections;
using Kr.Events;
using Kr.KrPhysics;
using Kr.MachineSystem;

namespace Kr.Mission;

/// <summary>
/// A slot into which a piece of cargo is to be set. It shows the piece as a ghost, pulls a hooked one gently into place, and takes it when
/// it is set down.
/// </summary>
public sealed class KrConditionDeliverObjectsTrigger : KrBehaviour, IKrLoadComponent, IKrOnTrigger, IPhysicsStepHook
{
    public enum TriggerMaterial { Normal = 0, Target = 1, Triggerd = 2 }

    /// <summary>A piece nearer than this is pulled, after a moment in which the player may still lift it away.</summary>
    private const float Reach = 1.9f, SecondsBeforePull = 0.3f;

    /// <summary>Metres by which another slot has to be nearer, so that a swinging piece doesn't light them in turns.</summary>
    private const float ClearlyNearer = 0.2f;

    private static readonly Material?[] materials = new Material?[3];

    /// <summary>Metres per second² for each second of a physics step.</summary>
    public float force = 5000;

    private string guid = "";
    private KrCargoObject? triggeredCargo;

    /// <summary>A piece that belongs here hangs on a hook or lies on forks: the slot stands out from those for other cargo.</summary>
    private bool isAwaited;
    private MeshRenderer[] meshRenderers = [];
    private KrConditionDeliverObjectsBase? condition;
    private float triggeredTime;

    public string CargoID { get; private set; } = "";

    internal TriggerMaterial MaterialState { get; private set; }

    /// <summary>Its place among the condition's slots.</summary>
    public int Index { get; private set; } = -1;

    public KrPhysicsCallback TriggerCallback => KrPhysicsCallback.Enter | KrPhysicsCallback.Exit;

    public KrOnTrigger? TriggerComponent { get; set; }

    public SceneObject TargetSceneObject => Object;

    public List<KrCargoObject?> CargoObjects { get; } = [];

    public KrMachineCategoryRank CargoRank => 0;

    public KrMachineCategory MachineCategory => 0;

    public void Init(KrConditionDeliverObjectsBase condition, string cargoID, int index, string guid)
    {
        if (cargoID.Length == 0)
        {
            Log.Error("DeliverObjectsTrigger: No CargoID defined!");
            return;
        }
        CargoID = cargoID;
        Index = index;
        this.guid = guid;
        this.condition = condition;
        SceneObject? ghost = KrCargoManager.Instance.GetStaticObject(cargoID);
        if (ghost)
        {
            ghost.Transform.SetParent(Transform, keepWorld: false);
            ghost.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
        }
        MakeVolume();
        meshRenderers = [.. Object.GetAllInChildren<MeshRenderer>()];
        isAwaited = KrCargoManager.Instance.GetCargosById(cargoID, excludeMissionObjects: false)
            .Exists(static piece => piece.IsHooked || piece.IsForked);
        KrEvents.CargoConnected += OnCargoConnected;
        ShowEmpty();
        StartRoutine(Listen());
    }

    protected override void OnDestroy()
    {
        KrEvents.CargoConnected -= OnCargoConnected;
        base.OnDestroy();
    }

    private void OnCargoConnected(KrCargoConnectedArgs args)
    {
        if (args.cargoID != CargoID) return;
        isAwaited = args.value;
        if (MaterialState != TriggerMaterial.Triggerd) ShowEmpty();
    }

    private void ShowEmpty() => SetMaterial(isAwaited ? TriggerMaterial.Target : TriggerMaterial.Normal);

    /// <summary>Nobody bumps into the ghost: its boxes only tell who is inside.</summary>
    private void MakeVolume()
    {
        foreach (Collider shape in Object.GetAllInChildren<Collider>())
        {
            if (shape is not BoxCollider || shape.IsTrigger) shape.Destroy();
            else
            {
                shape.IsTrigger = true;
                shape.Object.Layer = (int)KrLayer.CargoTrigger;
            }
        }
        Object.Layer = (int)KrLayer.CargoTrigger;
        Object.Add<Body>(static body => body.IsKinematic = true);
    }

    private IEnumerator Listen()
    {
        yield return Wait.EndOfFrame;
        HandleTriggerComponent(true);
    }

    public void HandleTriggerComponent(bool activate)
    {
        if (activate && !TriggerComponent) KrOnTrigger.AddTriggerComponent(this);
        else if (!activate && TriggerComponent) TriggerComponent.RemoveTriggerComponent();
    }

    /// <summary>Only the piece itself counts. The eye for the hook above it comes and goes by itself.</summary>
    private static bool IsPiece(Collider other) => other && other.Object.Layer == (int)KrLayer.CargoTrigger;

    public void KrOnTriggerEnter(Collider other)
    {
        if (!IsPiece(other) || !condition) return;
        if (other.GetInParents<KrCargoObject>() is not { } cargo || cargo.cargoID != CargoID) return;
        if (triggeredCargo == cargo || ReferenceEquals(cargo.owningLoadingComponent, this) || cargo.IsFixated || cargo.IsLoaded) return;
        if (triggeredCargo) LetGo(); // that one may light another slot
        if (!condition.triggeredCargos.Contains(cargo)) Light(cargo);
        RegisterForUpdate(KrMissionManager.Instance);
        triggeredCargo = cargo;
        triggeredTime = 0;
        cargo.triggeredLoadingComponent = this;
    }

    private void Light(KrCargoObject cargo)
    {
        SetMaterial(TriggerMaterial.Triggerd);
        condition!.triggeredCargos.Add(cargo);
    }

    public void KrOnTriggerExit(Collider other)
    {
        if (IsPiece(other) && triggeredCargo && other.GetInParents<KrCargoObject>() == triggeredCargo) LetGo();
    }

    private void LetGo()
    {
        UnregisterFromUpdate();
        if (triggeredCargo)
        {
            if (MaterialState == TriggerMaterial.Triggerd) condition!.triggeredCargos.Remove(triggeredCargo);
            triggeredCargo.LeaveTriggerOf(this);
        }
        if (MaterialState == TriggerMaterial.Triggerd) ShowEmpty();
        triggeredCargo = null;
        triggeredTime = 0;
    }

    public void KrOnTriggerStay(Collider other) { }

    public override void OnUpdate()
    {
        if (!triggeredCargo)
        {
            LetGo();
            return;
        }
        bool isOwn = MaterialState == TriggerMaterial.Triggerd;
        if (!isOwn && !condition!.triggeredCargos.Contains(triggeredCargo)) Light(triggeredCargo);
        else if (isOwn && triggeredCargo.IsHooked && FindNearer() is var nearer && nearer) GiveWayTo(nearer);
        else if (isOwn && !triggeredCargo.IsHooked && !triggeredCargo.IsForked) Take(triggeredCargo);
        else if (isOwn && IsNear && triggeredTime < SecondsBeforePull) triggeredTime += Clock.Delta;
    }

    /// <summary>A piece over two slots belongs to the one beside which it hangs, and not to the one that it has met first.</summary>
    private KrConditionDeliverObjectsTrigger? FindNearer()
    {
        KrConditionDeliverObjectsTrigger? nearest = null;
        float distance = Distance - ClearlyNearer;
        foreach (KrConditionDeliverObjectsTrigger slot in condition!.triggers)
        {
            if (slot.triggeredCargo != triggeredCargo || slot.Distance >= distance) continue;
            nearest = slot;
            distance = slot.Distance;
        }
        return nearest;
    }

    private void GiveWayTo(KrConditionDeliverObjectsTrigger nearer)
    {
        condition!.triggeredCargos.Remove(triggeredCargo!);
        ShowEmpty();
        triggeredTime = 0;
        nearer.Light(triggeredCargo!);
        triggeredCargo!.triggeredLoadingComponent = nearer;
    }

    private float Distance => Vector3.Distance(Transform.Position, triggeredCargo!.Transform.Position);

    private bool IsNear => Distance < Reach;

    /// <summary>Once in each physics step, so that the pull is the same at any frame rate.</summary>
    public void OnPhysicsStep()
    {
        if (!triggeredCargo || triggeredTime < SecondsBeforePull || !triggeredCargo.IsHooked || !IsNear
            || triggeredCargo.Body is not { } body)
            return;
        body.Velocity = Vector3.Zero;
        body.AngularVelocity = Vector3.Zero;
        Vector3 way = Transform.Position - triggeredCargo.Transform.Position;
        if (way.Y <= 0 && way != Vector3.Zero) body.AddForce(Vector3.Normalize(way) * force * Clock.Delta, ForceMode.Acceleration);
        if (triggeredCargo.data.IsDrillingCargo) triggeredCargo.Transform.Rotation = Transform.Rotation;
    }

    private void Take(KrCargoObject cargo)
    {
        cargo.SetObject(Transform.Position, Transform.Rotation, SetObjectParams.None, ResetObjectType.SetPosition);
        if (condition is KrConditionDeliverObjects delivery)
        {
            if (KrCargoManager.Instance.GetStaticObject(cargo, destroyOriginal: true) is { } copy && copy) delivery.KeepCopy(copy, guid);
        }
        else
        {
            cargo.SetForceStatic(true);
            cargo.owningLoadingComponent = null;
            condition!.connectedCargoObjects.AddIfNotContained(cargo.CargoUID);
        }
        ClearTrigger(removeFromCondition: true, fulfill: false, buyCargo: false);
    }

    /// <summary>Ends the slot.</summary>
    /// <param name="fulfill">The piece stands there from now on.</param>
    /// <param name="buyCargo">The player pays for it.</param>
    public void ClearTrigger(bool removeFromCondition, bool fulfill, bool buyCargo)
    {
        HandleTriggerComponent(false);
        LetGo();
        if (fulfill && KrCargoManager.Instance.GetStaticObject(CargoID) is { } copy && copy
            && condition is KrConditionDeliverObjects delivery)
        {
            if (buyCargo && KrMissionCargo.FindEntry(CargoID) is { } entry)
                KrCargoManager.Instance.ChargePlayer(entry, 1, KrCargoManager.BuyCargoOption.ToWorldPosition, toGo: false);
            copy.Transform.SetPose(Transform.Position, Transform.Rotation);
            delivery.KeepCopy(copy, guid);
        }
        if (removeFromCondition) condition!.triggers.Remove(this);
        Object.Destroy();
    }

    public void SetMaterial(TriggerMaterial state)
    {
        if (state is < TriggerMaterial.Normal or > TriggerMaterial.Triggerd) return;
        MaterialState = state;
        Material? material = materials[(int)state] ??= Resources.Load<Material>("DeliverObjectsTrigger" + state);
        foreach (MeshRenderer part in meshRenderers) part.Material = material;
    }

    public bool CanConnect(KrCargoObject? target) => target && target.cargoID == CargoID;

    public void Connect(KrCargoObject? target)
    {
        if (!target || target.cargoID != CargoID) return;
        target.LeaveTriggerOf(this);
        target.owningLoadingComponent = this;
    }

    public bool CanDisconnect(KrCargoObject? target) => false;

    public bool CanTransfer(KrCargoObject? targetObject, IKrLoadComponent targetLoadingComponent) => false;

    public void Disconnect(KrCargoObject? target) { }

    public void ForceDisconnect(KrCargoObject? target) { }

    public void Transfer(KrCargoObject? targetObject, IKrLoadComponent targetLoadingComponent) { }
}
