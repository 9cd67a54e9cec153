/*
 * Drives the fixture's vehicles one by one and checks, while driving, at work and after leaving,
 * that no two entries of the context menu share an itemIndex.
 */
using Kr;
using Kr.MachineSystem;
using Item = Kr.UI.KrUIContextMenu.KrUIContextMenuItem;

namespace Content.Tests;

public sealed class MenuTests : FleetFixture
{
    /// <summary>Of two entries in one place of the ring only one is shown.</summary>
    [Theory, MemberData(nameof(Vehicles))]
    public void No_entry_of_a_machines_menu_hides_another(KrMachine.MachineID id)
    {
        KrMachine machine = Drive(id);
        KrSkillSystem.SkillProperties.UnlockVirtualAssistantWorker(true); // more entries
        var hidden = new List<string>();
        Look("driving");
        machine.SetMachineState(KrMachineState.Function1);
        Look("at work");
        machine.SetMachineState(KrMachineState.Drive);
        machine.DeactivateMachine();
        Look("from outside");
        // Switched back before the assertion, because a failed one throws and would leave the
        // extra entries unlocked.
        KrSkillSystem.SkillProperties.UnlockVirtualAssistantWorker(false);
        Assert.Empty(hidden);

        // Collects clashes instead of asserting, so that a single run reports those of all three
        // states.
        void Look(string when)
        {
            foreach (IGrouping<int, Item> place in machine.ContextMenu!.GetContextItems().GroupBy(static item => item.itemIndex))
                if (place.Count() > 1)
                    hidden.Add($"{when}, in place {place.Key}: {string.Join(", ", place.Select(static item => item.ToolTip))}");
        }
    }
}
