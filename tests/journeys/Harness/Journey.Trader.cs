using Kr.Engine;
using Kr.MachineSystem;
using Kr.UI;

namespace Journeys;

// At a vehicle trader's.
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
        KrUIRecyclingScroller row = KrUIManager.ActiveMenu!.Object.GetInChildren<KrUIRecyclingScroller>()!;
        row.ScrollPosition = 0;
        Pass(0.2f);
        ((KrUIMachineThumbnail)row.ActiveCellViews[0]).Button.Select();
        for (int i = 0; i < row.NumberOfCells && SelectedMachine != id; i++) Tap(KeyCode.RightArrow);
        Check(SelectedMachine == id, $"the trader shows {id}");
        Pass(0.5f);
    }
}
