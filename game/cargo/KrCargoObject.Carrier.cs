using Kr.MachineSystem;
using Kr.Persistence;

namespace Kr;

// Who holds the piece, and whether that one has brought it anywhere.
public partial class KrCargoObject
{
    /// <summary>Metres from which on a piece counts as delivered.</summary>
    private const float DeliveryDistance = 10;

    private Vector3 takenAt;

    /// <summary>Who holds the piece, if anybody.</summary>
    public IKrLoadComponent? owningLoadingComponent
    {
        get;
        set
        {
            if (ReferenceEquals(field, value)) return;
            if (field is KrMachineComponent carrier && carrier) CountDelivery(carrier);
            field = value;
            takenAt = Transform.Position;
        }
    }

    /// <summary>A trigger that the piece has come into since keeps it.</summary>
    public void LeaveTriggerOf(IKrLoadComponent part)
    {
        if (ReferenceEquals(triggeredLoadingComponent, part)) triggeredLoadingComponent = null;
    }

    private void CountDelivery(KrMachineComponent carrier)
    {
        if (!KrAdministration.GameStarted || KrUtil.InRadius(takenAt, Transform.Position, DeliveryDistance)) return;
        if (KrProfileManager.IsAnyActive) KrProfileManager.ActiveProfile.UpdateTransportedCargos(carrier.machine.data.machineID, 1);
    }
}
