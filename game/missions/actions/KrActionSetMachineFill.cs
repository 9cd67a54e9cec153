using System.Collections;
using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Kr.Mission;

/// <summary>Fills or empties a bucket, bed or drum at once.</summary>
public sealed class KrActionSetMachineFill : KrMissionAction
{
    private const int LongestWait = 1000;

    /// <summary>Less counts as empty.</summary>
    private const float LeastFill = 0.001f;

    /// <summary>Taken out and put back, so that a holder notices that it has changed.</summary>
    private const double Nudge = 0.01;

    public KrMissionFillHolders holders = new();

    /// <summary>For the authors of missions only: each holder knows what it takes.</summary>
    [Unused] public GroundType fillType;

    /// <summary>The value is an amount in cubic metres, and not a share.</summary>
    [Unused] public bool useFillAmount;
    public float fillValue = 1;

    private int getLastTriggeredMachineCounter;
    private bool lastTriggerdeMachineMessageShown;

    public override List<KrMachine.MachineID> GetRequieredMachineIDs() => holders.RequiredMachines;

    public override IEnumerator DoAction()
    {
        if (holders.useLastTriggeredMachine) yield return AwaitTriggeredMachine();
        if (holders.FindMachine(Mission) is not { } machine || !machine)
        {
            Log.Error($"{DebugHeader}Could not find machine '{holders.machineID}'.");
            yield break;
        }
        if (holders.fillStateProviderID.Count > 0)
        {
            for (int i = 0; i < holders.fillStateProviderID.Count; i++)
            {
                IKrFillState? listed = holders.Listed(machine, i);
                if (listed.IsAlive()) SetFill(machine, listed);
            }
            yield break;
        }
        object? found = holders.FindSingle(machine, usesPart: true);
        if (found is IKrFillState holder) SetFill(machine, holder);
        else
            Log.Error(
                DebugHeader
                + (found is null ? "Could not find a fillstate provider!" : "Defined machine component is no fillState provider!"));
    }

    private IEnumerator AwaitTriggeredMachine()
    {
        while (Mission.lastTriggeredMachine == KrMachine.MachineID.Undefined && getLastTriggeredMachineCounter < LongestWait)
        {
            if (!lastTriggerdeMachineMessageShown) Log.Info(DebugHeader + "No last triggered machine found. Waiting some time...");
            lastTriggerdeMachineMessageShown = true;
            getLastTriggeredMachineCounter++;
            yield return null;
        }
        if (Mission.lastTriggeredMachine == KrMachine.MachineID.Undefined)
            Log.Error(DebugHeader + "Could not find last triggered machine. This should not happen if a MachineTrigger is used.");
    }

    private void SetFill(KrMachine machine, IKrFillState holder)
    {
        if (fillValue > LeastFill) Mission.Gifts.Note(machine);
        else KrMachineManager.MachineHandler.SellLoad(machine.data); // the player has bought it
        if (holder is KrBulkCargoComponent bed)
        {
            SetBed(bed);
            return;
        }
        if (useFillAmount) holder.CurrentFillAmount = fillValue;
        else
        {
            holder.FillState = fillValue;
            double amount = holder.CurrentFillAmount;
            holder.CurrentFillAmount = amount - Nudge;
            holder.CurrentFillAmount = amount;
        }
        KrFillPlaneComponent? plane = Array.Find(machine.fillPlaneComponents, plane => plane.FillStateProvider == holder);
        if (plane) plane.UpdateFillplane(-1);
    }

    /// <summary>Adds what is missing; a bed that holds too much is emptied first, so that it holds exactly what is wanted.</summary>
    private void SetBed(KrBulkCargoComponent bed)
    {
        bool addsOnly = useFillAmount && fillValue > bed.CurrentFillAmount;
        if (!addsOnly) bed.ClearCargo(refreshFillstate: true);
        if (fillValue <= LeastFill) return;
        if (useFillAmount) bed.CurrentFillAmount = fillValue;
        else bed.FillState = fillValue;
    }

    public override void OnResetAction()
    {
        getLastTriggeredMachineCounter = 0;
        lastTriggerdeMachineMessageShown = false;
    }
}
