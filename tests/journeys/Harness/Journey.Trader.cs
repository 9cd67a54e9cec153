using Kr.Engine;
using Kr.MachineSystem;
using Kr.UI;

namespace Journeys;

// At a machine dealer's.
public abstract partial class Journey
{
    /// <summary>The machine on which the focus stands in the row of the others.</summary>
    protected static KrMachine.MachineID? SelectedMachine
    {
        get
        {
            SceneObject? selected = EventSystem.Current!.Selected;
            KrUIMachineThumbnail? chosen = selected ? selected.Get<KrUIMachineThumbnail>() : null;
            return chosen ? chosen.Item!.machineID : null;
        }
    }

    /// <summary>Goes along the row by keys.</summary>
    protected void ChooseMachine(KrMachine.MachineID id)
    {
        SelectCard<KrMachine.MachineData>(machine => machine.machineID == id, $"{id}");
        Pass(0.5f);
    }
}
