using System.Diagnostics.CodeAnalysis;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Sound;
using Kr.UI;

namespace Kr;

/// <summary>What hooks, forks and beds have in common.</summary>
internal static class KrCargoHandling
{
    /// <summary>
    /// The player's button. A piece that is held is handed over where it is offered to another holder, otherwise put down; a marked one is
    /// taken, from its present holder if it has one.
    /// </summary>
    public static void Toggle(this IKrLoadComponent carrier, KrCargoObject? held, KrCargoObject? marked)
    {
        if (held) PutDown(carrier, held);
        else if (marked) PickUp(carrier, marked);
    }

    private static void PutDown(IKrLoadComponent carrier, KrCargoObject held)
    {
        IKrLoadComponent? other = held.triggeredLoadingComponent;
        if (!other.IsAlive()) carrier.Disconnect(held);
        else if (carrier.CanTransfer(held, other)) carrier.Transfer(held, other);
    }

    private static void PickUp(IKrLoadComponent carrier, KrCargoObject marked)
    {
        IKrLoadComponent? owner = marked.owningLoadingComponent;
        if (!owner.IsAlive()) carrier.Connect(marked);
        else if (owner.CanTransfer(marked, carrier)) owner.Transfer(marked, carrier);
    }

    public static bool CanHandOver(this IKrLoadComponent holder, KrCargoObject? cargo, IKrLoadComponent other) =>
        holder.CanDisconnect(cargo) && other.CanConnect(cargo);

    /// <summary>Hands a piece to another holder. False when it isn't held, or when one of the two can't.</summary>
    public static bool HandOver(this IKrLoadComponent holder, [NotNullWhen(true)] KrCargoObject? cargo, IKrLoadComponent other)
    {
        if (!cargo || !holder.CargoObjects.Contains(cargo) || !holder.CanTransfer(cargo, other)) return false;
        holder.Disconnect(cargo);
        other.Connect(cargo);
        return true;
    }

    /// <summary>Another hook or fork has chosen the piece. A truck's bed, on which it merely lies loose, does not count.</summary>
    public static bool IsClaimed(this KrCargoObject cargo) =>
        cargo.triggeredLoadingComponent.IsAlive() && cargo.triggeredLoadingComponent.MachineCategory != KrMachineCategory.TransportGoods;

    /// <summary>
    /// The button was pressed for nothing. Silent where it means something else: a coupler takes tools with it, a drill's drive its
    /// pipes, a plant's chute fills.
    /// </summary>
    public static void TellNothingToTake(this KrMachineComponent carrier, string reason)
    {
        const int MessageID = -79;
        if (KrGravelPlantUnloader.ActiveUnloader || carrier.machine.GetInChildren<KrMachineComponentConnector>()) return;
        if (carrier.machine.GetInChildren<KrDrillingPipeConnecterComponent>() is { AnswersAction: true }) return;
        if (KrActionCoach.Aims) KrSoundManager.PlayUISound(KrUISoundId.DENIED); // what is to be done first stands there already
        else KrUIWindowController.ShowMessageWindow(new(reason, 4, MessageID, soundOnOpen: true));
    }
}
