using Kr.MachineSystem;

namespace Kr;

/// <summary>The menu of a location.</summary>
public partial class KrLocationContextMenu : KrBehaviour
{
    public string locationUID = "";

    /// <summary>The machine that is lent out only on this location, if there is exactly one.</summary>
    public KrMachine.MachineID[] locationBoundMachines = [];

    public KrMachine.MachineID[] LocationBoundMachines => locationBoundMachines;

    public KrLocation? Location { get; private set; }

    public override void Init()
    {
        if (!KrLocationManager.Instance.GetLocation(locationUID, out KrLocation? location)) return;
        Location = location;
        location.SetContextMenu(this);
    }

    public void HighlightLocation(VisualFx.KrHighlightControl.HighlightColor color) { }
}
