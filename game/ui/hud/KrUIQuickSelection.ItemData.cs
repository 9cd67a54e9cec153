using Kr.Localization;
using Kr.MachineSystem;
using Kr.Persistence;
using static Kr.MachineSystem.KrMachine;

namespace Kr.UI;

public partial class KrUIQuickSelection
{
    /// <summary>One thing to choose.</summary>
    public sealed class ItemData
    {
        public readonly Action callback;
        public readonly Action? longPressCallback;
        public readonly Sprite? icon;

        /// <summary>The delivered picture that fills the whole place of the icon. Empty where there is none.</summary>
        public readonly string picture = "";
        public readonly string itemType = "", itemName = "";

        /// <summary>True for the current machine, view or place.</summary>
        public readonly bool isSelected;
        public readonly bool isEnabled = true;

        /// <summary>The player has it already: choosing it only closes the list. A view begins anew, and isn't meant by that.</summary>
        public readonly bool isInUse;

        /// <summary>The running mission asks for this machine.</summary>
        public readonly bool isNeeded;
        public readonly KrMachineExistence machineExistence;
        public readonly KrEVOStage evoStage;

        /// <summary>A long press gives the machine away.</summary>
        /// <param name="isNeeded">The running mission asks for it.</param>
        /// <param name="kind">Where all machines of a list are of one kind: what tells them apart.</param>
        public ItemData(Action callback, MachineData machine, bool isNeeded = false, string? kind = null)
        {
            longPressCallback = () => StoreOrRestituteMachine(machine);
            this.isNeeded = isNeeded;
            this.callback = callback;
            string path = $"UI/Machines/{machine.machineID}";
            if (Resources.Exists<Sprite>(path)) picture = path;
            else icon = KrUIManager.GetIcon(KrUIManager.GetMachineThumb(machine.machineID));
            kind ??= machine.KindName;
            itemType = isNeeded
                ? $"{kind}\n{KrUIHelper.GetColoredString(KrText.fleet_needed.Translate(), KrUIHelper.COLOR_YELLOW)}"
                : kind;
            itemName = machine.GetTechnicalName();
            isSelected = isInUse = machine.machineID == KrMachineManager.CurrentMachineID;
            isEnabled = !isSelected;
            machineExistence = machine.machineExistence;
        }

        /// <summary>A press brings the player's machine to the place, a long one leads there.</summary>
        public ItemData(KrLocation location)
        {
            int price = QuickTravel.CostTo(location);
            callback = () => QuickTravel.Go(location, price);
            longPressCallback = () => KrUIManager.ShowNavigationIndicator(location, showMessage: true);
            icon = KrUIManager.GetIcon(KrUIManager.GetLocationThumb(location.type));
            itemType = KrTextManager.GetTranslation(location.evoStage);
            itemName = $"{Capitals.Of(KrTextManager.GetTranslation(location.type))}\n{MoneyText.Asked(price)}";
            evoStage = location.evoStage;
            isSelected = KrLocationManager.Instance.CurrentLocation is { } here && here.evoStage == location.evoStage
                && here.type == location.type;
        }

        public ItemData(Action callback, KrCameraTarget view)
        {
            this.callback = callback;
            icon = KrUIManager.GetIcon(KrUIManager.GetCameraThumb(view.CameraName, largeIcon: true));
            itemName = view.CameraName.Translate();
            isSelected = KrCameraManager.Instance.CurrentTarget is { } current && current.CameraName == view.CameraName;
            isEnabled = !isSelected;
        }

        private static void StoreOrRestituteMachine(MachineData machine)
        {
            if (!machine.IsInstantiated) return;
            if (machine.machineExistence == KrMachineExistence.Rented)
                RentedMachine.AskToGiveBack(machine, () => Remove(machine.machineID, MachineUnloadMode.Restitute));
            else if (machine.machineExistence == KrMachineExistence.Purchased)
                Ask(KrText.storeMachineHeader, KrText.storeMachineText.Translate() + KrMachineLoad.TellValue(machine),
                    () => Remove(machine.machineID, MachineUnloadMode.Store));
        }

        /// <summary>Brings a machine of a list to the garage without asking.</summary>
        [Unused]
        public static void ConfirmStoreMachine(MachineData cardData)
        {
            if (cardData.IsInstantiated)
                KrMachineManager.Instance.UnloadMachine(cardData.machineID, MachineUnloadMode.Store, out _, KrMachine.UnloadTime.Instant);
        }

        private static void Ask(KrText header, string text, Action accept) =>
            KrUIWindowController.ShowConfirmWindow(header.Translate(), text, accept, null, KrText.yes.Translate(), KrText.no.Translate());

        /// <summary>The list opens again without the machine, which may need a moment to go.</summary>
        private static void Remove(MachineID id, MachineUnloadMode mode)
        {
            KrMachineManager.Instance.UnloadMachine(id, mode, out _, UnloadTime.Instant);
            KrUIHUDController.Instance!.ShowMachineQuickSelection([id]);
        }
    }
}
