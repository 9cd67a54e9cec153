using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;

namespace Kr;

/// <summary>Makes a piece of cargo a frame with places for other pieces. They travel with it.</summary>
public sealed partial class KrCargoFrameComponent : KrBehaviour, IKrLoadComponent, ITriggerEnter, ITriggerExit
{
    /// <summary>A place in the frame.</summary>
    public struct SnapPoints(Vector3 pos, bool isFree)
    {
        public Vector3 pos = pos;
        public bool isFree = isFree;
    }

    /// <summary>Size of the mark on the next free place, and its height above it.</summary>
    private static readonly Vector3 markSize = new(0.2f, 1, 1.2f);
    private const float MarkHeight = 0.5f;

    /// <summary>In the order of loading.</summary>
    public readonly List<KrCargoObject?> cargoObjects = [];

    private readonly List<int> cargoLoadingIndices = [];
    private KrCargoObject? triggeredCargo;

    /// <summary>Colliders of the frame in which the marked piece is. It stays marked until it has left them all.</summary>
    private int touched;

    /// <summary>The places, in the frame's own space. The first free one is taken.</summary>
    public Vector3[] snapPoints = [];

    public KrMachineCategoryRank cargoRank = KrMachineCategoryRank.Rank1;

    private SnapPoints[] internalSnapPoints = [];

    [Unused] public SnapPoints[] InternalSnapPoints => internalSnapPoints;

    /// <summary>The pieces in it are tied down.</summary>
    public bool CargosFixated { get; set; }

    /// <summary>The piece that the frame itself is.</summary>
    public KrCargoObject? OwnCargoObject { get; private set; }

    public List<KrCargoObject?> CargoObjects => cargoObjects;

    public KrMachineCategoryRank CargoRank => cargoRank;

    public KrMachineCategory MachineCategory => KrMachineCategory.TransportGoods;

    public override void Init()
    {
        OwnCargoObject = Get<KrCargoObject>();
        if (!OwnCargoObject) Log.Error($"CargoFrame ({Object.Name}) has no KrCargoObject Script attached", Object);
        internalSnapPoints = Array.ConvertAll(snapPoints, static place => new SnapPoints(place, true));
    }

    public bool HasFreeSpace() => FirstFree() >= 0;

    private int FirstFree() => Array.FindIndex(internalSnapPoints, static place => place.isFree);

    public bool CanConnect(KrCargoObject? target) =>
        !CargosFixated && target && (target.CargoRank & ~cargoRank) == 0 && HasFreeSpace();

    public bool CanDisconnect(KrCargoObject? target) => target && target.triggeredLoadingComponent.IsAlive();

    public bool CanTransfer(KrCargoObject? targetObject, IKrLoadComponent targetLoadingComponent) =>
        this.CanHandOver(targetObject, targetLoadingComponent);

    public void Transfer(KrCargoObject? targetObject, IKrLoadComponent targetLoadingComponent)
    {
        if (this.HandOver(targetObject, targetLoadingComponent) && targetObject.cargoTrigger) OnTriggerEnter(targetObject.cargoTrigger);
    }

    public void Connect(KrCargoObject? target)
    {
        int place = FirstFree();
        if (!target || place < 0 || cargoObjects.Contains(target)) return;
        target.owningLoadingComponent = this;
        target.SetObject(Transform.ToWorldPoint(internalSnapPoints[place].pos), Transform.Rotation, SetObjectParams.None,
            ResetObjectType.SetPosition);
        target.IsLoaded = true;
        target.AttachToParent(Transform);
        cargoObjects.Add(target);
        cargoLoadingIndices.Add(place);
        internalSnapPoints[place].isFree = false;
        TellCarrier();
        UnregisterFromUpdate();
        if (triggeredCargo == target) triggeredCargo = null;
    }

    public void Disconnect(KrCargoObject? target)
    {
        int index = target ? cargoObjects.IndexOf(target) : -1;
        if (index < 0) return;
        target!.owningLoadingComponent = null;
        target.RemoveFromParent();
        target.IsLoaded = false;
        if (CargosFixated) target.IsFixated = false;
        cargoObjects.RemoveAt(index);
        internalSnapPoints[cargoLoadingIndices[index]].isFree = true;
        cargoLoadingIndices.RemoveAt(index);
        TellCarrier();
    }

    /// <summary>The truck on which the frame stands grows heavier with it.</summary>
    private void TellCarrier()
    {
        if (OwnCargoObject && OwnCargoObject.owningLoadingComponent is KrCargoAreaMobile truck && truck) truck.Weigh();
    }

    public void ForceDisconnect(KrCargoObject? target) => Disconnect(target);

    /// <summary>Ties down what is in the frame, or releases it. Not while the frame itself is tied down.</summary>
    public void FixateCargosToggle()
    {
        if (OwnCargoObject && OwnCargoObject.IsFixated) return;
        CargosFixated = !CargosFixated;
        foreach (KrCargoObject? cargo in cargoObjects) if (cargo) cargo.IsFixated = CargosFixated;
        KrUIWindowController.ShowMessageWindow(CargosFixated ? KrText.cargosFixated : KrText.cargosReleased, 2);
    }

    public void OnTriggerEnter(Collider other)
    {
        if (!other || other.Object.Layer != (int)KrLayer.CargoTrigger) return;
        KrCargoObject? cargo = other.Object.Get<KrCargoObject>();
        if (triggeredCargo)
        {
            if (cargo == triggeredCargo) touched++;
            return;
        }
        if (!cargo || cargo == OwnCargoObject || cargoObjects.Contains(cargo)) return;
        if (cargo.IsFixated || cargo.IsLoaded)
        {
            KrUIWindowController.ShowMessageWindow(KrText.cargoAlreadyFixated, 2);
            return;
        }
        RegisterForUpdate(KrCargoManager.Instance);
        triggeredCargo = cargo;
        touched = 1;
        cargo.triggeredLoadingComponent = this;
    }

    public void OnTriggerExit(Collider other)
    {
        if (!other || !triggeredCargo || other.Object.Layer != (int)KrLayer.CargoTrigger) return;
        if (other.Object.Get<KrCargoObject>() != triggeredCargo || --touched > 0) return;
        UnregisterFromUpdate();
        triggeredCargo.LeaveTriggerOf(this);
        triggeredCargo = null;
    }

    /// <summary>While a piece is marked: shows where it would go.</summary>
    public override void OnUpdate()
    {
        int place = FirstFree();
        if (place < 0 || KrCargoManager.hookIndicatorMeshClear is not { } mark || KrCargoManager.indicatorMaterial is not { } material)
            return;
        Vector3 at = Transform.ToWorldPoint(internalSnapPoints[place].pos) + new Vector3(0, MarkHeight, 0);
        Draw.Mesh(mark,
            Matrix4x4.CreateScale(markSize) * Matrix4x4.CreateFromQuaternion(Transform.Rotation) * Matrix4x4.CreateTranslation(at),
            material);
    }
}
