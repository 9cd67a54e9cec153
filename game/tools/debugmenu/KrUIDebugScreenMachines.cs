using System.Collections;
using Kr.MachineSystem;

namespace Kr.UI;

/// <summary>The whole catalogue of machines, to be bought, called up, sent home and sold at will.</summary>
public sealed class KrUIDebugScreenMachines : KrUIDebugScreen
{
    private const float RowHeight = 56;

    public KrUIScrollRect scrollView = null!;
    public KrUIButton toggleTelemetry = null!;

    private Vector2 savedPosition;

    protected override KrUIScrollRect? ScrolledList => scrollView;

    public override void InitScreen()
    {
        Area place = PagePlace, top = place.CutTop(RowHeight, 12);
        Kit kit = Kit.On(Object);
        toggleTelemetry = kit.Button<KrUIButton>(top.CutLeft(360), "Show measurements");
        toggleTelemetry.onClick += static () => KrUIManager.Instance.ToggleUIDebugger(!KrUIPerformanceDebugger.active);
        scrollView = kit.List<KrUIScrollRect>(place);
    }

    public override void FillScreen()
    {
        if (!KrMachineManager.Instance) return;
        foreach (KrMachine.MachineData machine in KrMachineManager.Instance.AllMachineData)
        {
            if (machine.machineInstance && machine.machineInstance.disabled) continue;
            Kit row = Kit.Row(scrollView, RowHeight, machine.machineID.ToString());
            scrollView.AddElement(row.Parent.UiRect, setParent: false);
            row.Parent.Add<KrUIDebugMachineItem>().Init(this, machine, row);
        }
        if (!KrUIManager.ActiveWindow) toggleTelemetry.Select();
    }

    public override void ClearScreen() => scrollView.ClearContent(destroyElements: true);

    /// <summary>Shows what has changed and stays at the same place of the list.</summary>
    internal void RefreshInPlace()
    {
        SavePosition();
        RefreshScreen(immediate: false);
        RestorePosition();
    }

    public void SavePosition() => savedPosition = scrollView.NormalizedPosition;

    public void RestorePosition() => StartRoutine(RestorePositionDelayed());

    /// <summary>The list is filled one frame later and has its length in the next.</summary>
    private IEnumerator RestorePositionDelayed()
    {
        yield return null;
        yield return null;
        scrollView.NormalizedPosition = savedPosition;
    }
}
