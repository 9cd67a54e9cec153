/*
 * Takes a machine out of the world or out of the store. UnloadMachine makes its own checks first
 * and changes things only afterwards: Detach frees cargo, couplings and transport decks, then the
 * local Remove hands the machine to machineHandler, at once or through the RemoveLater routine. If
 * the player controls the leaving machine, Remove is passed to SwitchMachine instead of being
 * called directly. The mode also steers what becomes of things set free: Destroy tries to leave
 * them in the world, the other modes send them to the warehouse or the home base.
 */
using System.Collections;
using Kr.Localization;
using Kr.Mission;
using Kr.UI;

namespace Kr.MachineSystem;

// Machines leave the world: sold, stored, given back or simply removed.
public partial class KrMachineManager
{
    /// <summary>
    /// False when the machine has to stay, and then tells the player why. What it carries and tows is taken care of first. When the player
    /// sits in it, the nearest other machine is entered before it goes.
    /// </summary>
    /// <param name="showLoadingScreen">That machine is so far away that the change happens behind the loading screen.</param>
    public bool UnloadMachine(KrMachine.MachineID machineID, MachineUnloadMode mode, out bool showLoadingScreen,
        KrMachine.UnloadTime unloadTime)
    {
        showLoadingScreen = false;
        KrMachine.MachineData entry = GetMachineData(machineID);
        if (mode == MachineUnloadMode.Sell && KrMissionManager.IsAnyStartTutorialActive)
        {
            KrUIWindowController.ShowMessageWindow(KrText.cantSellMissionMachines);
            return false;
        }
        if (!entry.machineInstance)
        {
            // A stored machine has no body in the world, so there is nothing to detach and no
            // successor to find; it goes straight to the handler.
            if (entry.machineExistence == KrMachineExistence.Stored)
            {
                Remove();
                return true;
            }
            Log.Warning("The machine you're trying to unload doesn't exist: " + machineID);
            return false;
        }
        // Asked even when the player sits in another machine. With one purchased truck and one
        // towable trailer, the trailer may go because the truck remains, but the truck may not,
        // since a towable machine is no successor.
        if (Successors(entry).MinBy(other => DistanceTo(other.machineInstance!)) is not { } successor)
        {
            KrUIWindowController.ShowMessageWindow(KrText.lastRemainingMachine, 2);
            return false;
        }
        // Has to come before Detach, which empties decks and opens couplings: a forbidden unload
        // must leave all that as it was.
        if (!MayUnload(entry, mode)) return false;

        KrMachine machine = entry.machineInstance;
        Detach(machine, mode);
        if (machine.IsInAutoPilotMode) machine.DeactivateAutoPilot();
        if (machine != CurrentMachine)
        {
            Remove();
            return true;
        }
        // The limit itself counts as far: at 150 m or more the loading screen shows, at 149 m it
        // does not. With the menu active it stays away at any distance.
        showLoadingScreen = DistanceTo(successor.machineInstance!) >= SKIP_LOADING_SCREEN_DISTANCE && !KrAdministration.MenuActive;
        return SwitchMachine(successor.machineInstance!, skipExitCheck: true, skipLoadingscreen: !showLoadingScreen, Remove);

        // Unless the unload time is Instant, this only starts a routine, so UnloadMachine can
        // return true while the machine still stands in the world.
        void Remove()
        {
            if (unloadTime == KrMachine.UnloadTime.Instant) machineHandler.UnloadMachine(machineID, mode);
            else StartRoutine(RemoveLater(machineID, mode, unloadTime == KrMachine.UnloadTime.EndOfFrame ? Wait.EndOfFrame : null));
        }
    }

    private IEnumerator RemoveLater(KrMachine.MachineID machineID, MachineUnloadMode mode, object? wait)
    {
        yield return wait;
        machineHandler.UnloadMachine(machineID, mode);
    }

    /// <summary>Machines of the player's own that can be driven when this one is gone.</summary>
    private IEnumerable<KrMachine.MachineData> Successors(KrMachine.MachineData leaving) => ActiveMachineData.Where(other =>
        other != leaving && other.machineExistence == KrMachineExistence.Purchased && !other.IsTowable && other.machineInstance);

    /// <summary>
    /// Restitute passes only for rented machines, Store and Sell only for machines that are owned
    /// and not rented, and Destroy passes for all. The rented case stands before the ownership
    /// case, so that a rented machine gets its own message.
    /// </summary>
    private static bool MayUnload(KrMachine.MachineData entry, MachineUnloadMode mode)
    {
        bool isRented = entry.machineExistence == KrMachineExistence.Rented;
        switch (mode)
        {
            case MachineUnloadMode.Restitute when !isRented:
                Log.Error("The machine you're trying to restitute is not known as a rented machine: " + entry.machineID);
                return false;
            case MachineUnloadMode.Store or MachineUnloadMode.Sell when isRented:
                KrText reason = mode == MachineUnloadMode.Store ? KrText.cantStoreRentedMachines : KrText.cantSellRentedMachines;
                KrUIWindowController.ShowMessageWindow(reason);
                return false;
            case MachineUnloadMode.Store or MachineUnloadMode.Sell when !entry.IsOwnedByPlayer:
                KrUIWindowController.ShowMessageWindow(KrText.storeTemporaryMachine);
                Log.Info("You can't store Temporary Mission Machines!");
                return false;
            default:
                return true;
        }
    }

    /// <summary>
    /// Frees the machine from all that it holds and that holds it. A machine that is only removed leaves its load and its trailer where
    /// they are; otherwise the load goes to the warehouse, and other machines go home.
    /// </summary>
    private static void Detach(KrMachine machine, MachineUnloadMode mode)
    {
        bool isOnlyRemoved = mode == MachineUnloadMode.Destroy;
        if (ReleaseCargo(machine, toWarehouse: !isOnlyRemoved))
            KrUIWindowController.ShowMessageWindow(KrText.CargosToWarehouse, 4);
        if (machine.HasConnectedActiveCoupling) machine.ConnectedActiveCoupling!.DisconnectCoupling(skipChecks: true);
        if (machine.HasConnectedPassiveCoupling)
        {
            // Fetched while the coupling still holds, because the towed machine is reached through
            // that connection and is needed after it opens.
            KrMachine towed = machine.ConnectedPassiveMachine!;
            machine.ConnectedPassiveCoupling!.DisconnectCoupling(skipChecks: true);
            if (!isOnlyRemoved)
            {
                // Machines on the trailer's deck go home without a message; only the trailer's own
                // return is announced, by SendHome.
                EmptyDeck(towed, static carried => carried.ResetToHomebase());
                SendHome(towed);
            }
        }
        EmptyDeck(machine, isOnlyRemoved ? PutAside : SendHome);
        if (machine.OtherTransportArea is { } deck) TakeOffDeck(deck, machine);
    }

    /// <summary>True when some of it is in the warehouse now.</summary>
    private static bool ReleaseCargo(KrMachine machine, bool toWarehouse)
    {
        bool isStored = false;
        // Walks a reversed copy of each holder's list, so that disconnecting a cargo cannot
        // disturb the loop.
        foreach (IKrLoadComponent holder in machine.Object.GetAllInChildren<IKrLoadComponent>(includeInactive: true))
            foreach (KrCargoObject? cargo in holder.CargoObjects.ToArray().Reverse())
            {
                if (!cargo) continue;
                holder.ForceDisconnect(cargo);
                // One success is enough: results of true and then false still give true, and
                // Detach shows its message. Without toWarehouse the cargo is merely let go and the
                // result stays false.
                if (toWarehouse && KrCargoManager.Instance) isStored |= KrCargoManager.Instance.StoreCargo(cargo.CargoUID);
            }
        return isStored;
    }

    private static void EmptyDeck(KrMachine machine, Action<KrMachine> bringAway)
    {
        if (!machine.OwnTransportArea) return;
        KrMachineTransportArea deck = machine.OwnTransportArea;
        // Union yields a machine once even if it is both triggered and fixated: A, B and B, C
        // become C, B, A after the reversal. The array is complete before TakeOffDeck starts to
        // change the deck.
        foreach (KrMachine carried in deck.triggeredMachines.Union(deck.fixatedMachines).Reverse().ToArray())
        {
            TakeOffDeck(deck, carried);
            bringAway(carried);
        }
    }

    private static void TakeOffDeck(KrMachineTransportArea deck, KrMachine carried)
    {
        // A machine may stand on the deck without being fixated, so only a fixated one is
        // disconnected, while the triggered entry is removed in both cases.
        if (deck.ContainsFixatedMachine(carried)) deck.Disconnect(carried);
        deck.RemoveTriggeredMachine(carried);
    }

    private static void SendHome(KrMachine machine)
    {
        if (machine.ResetToHomebase())
            KrUIWindowController.ShowMessageWindow(
                KrText.MachineWasReset.Translate(KrTextManager.GetTranslation(machine.data.machineID)), 4);
    }

    private static void PutAside(KrMachine machine)
    {
        // Three attempts in order: the machine's own reset to its location, then a free jump point
        // found from its present position, and the home base only if no such point exists.
        if (machine.ResetToLocation()) return;
        KrPoint place = KrLocationManager.Instance.GetFreeGlobalJumpPoint(machine, machine.GetPosition(), includeCoupledMachine: false);
        if (place.IsNull()) machine.ResetToHomebase();
        else machine.SetObject(place, SetObjectParams.Reset, ResetObjectType.SetPosition);
    }
}
