/*
 * Sets a movement component of a machine to a given state. InitAction settles which machine is
 * meant and reports wrong settings, but it can't stop the action. DoAction therefore checks the
 * IDs again before it looks up machine and component and sets the state.
 */
using System.Collections;
using Kr.MachineSystem;

namespace Kr.Mission;

/// <summary>Puts a part of a machine into a place on its way at once.</summary>
public sealed class KrActionSetMovementComponentState : KrMissionAction
{
    private const string Fault = "[ActionSetMovementComponentState]: ";

    public KrMissionMachinePart part = new();

    /// <summary>0 and 1 are the ends of its way.</summary>
    public float movementState;

    private KrMovementComponent? movementComponent;
    private KrMachine? machine;

    public override List<KrMachine.MachineID> GetRequieredMachineIDs() => part.RequiredMachines;

    public override void InitAction()
    {
        if (!part.Choose(Mission.selectedMachine)) Log.Error($"{DebugHeader}Could not find selected machine {Mission.selectedMachine} .");
        else if (part.machineID == KrMachine.MachineID.Undefined) Log.Error(Fault + "Undefined Machine IDs can't be handled!");
        else if (part.componentID < 0) Log.Error(Fault + "No component id defined!");
    }

    /// <summary>The machine may have come with an action before this one.</summary>
    public override IEnumerator DoAction()
    {
        if (part.machineID == KrMachine.MachineID.Undefined || part.componentID < 0) yield break;
        machine = KrMachineManager.Instance.GetMachine(part.machineID);
        // A machine that isn't there ends the action silently; only a wrong component is reported.
        if (!machine) yield break;
        // Negative IDs have been turned away above, so the cast to uint can't wrap. A component of
        // another type becomes null and ends in the error below.
        movementComponent = machine.GetMachineComponent((uint)part.componentID) as KrMovementComponent;
        if (!movementComponent)
        {
            Log.Error($"{Fault}Component with id {part.componentID} is not a MovementComponent!");
            yield break;
        }
        // Only a machine that isn't active has its batch taken apart before the move and put
        // together afterwards, so that the batch is built from the new pose. For an active one
        // this stays null and both steps are skipped.
        KrMachineBatchComponent? picture = machine.IsActive ? null : machine.GetInChildren<KrMachineBatchComponent>();
        if (picture) picture.UnBatchVehicle();
        movementComponent.SetState(movementState, updateChildren: true);
        if (picture) picture.BatchVehicle();
    }
}
