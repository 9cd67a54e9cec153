/*
 * Chooses the message for a menu task and points the player to the thing whose menu is meant.
 * ShowDescription opens a window only if there is a message, and passes it DoDescriptionAction,
 * which turns the camera and highlights a location, a piece of cargo or a machine by the menu
 * type. Things out of sight are left alone. UpdateMetaData copies the message settings into the
 * nested record, which can then give the text without the condition.
 */
using Kr.FileSystem;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.VisualFx;
using static Kr.FileSystem.KrBuiltinTypeSerializer;
using MenuType = Kr.UI.KrUIContextMenu.ContextMenuType;

namespace Kr.Mission;

public sealed partial class KrConditionContextMenu
{
    /// <summary>Things farther away are not shown.</summary>
    private const float SIGHT = 100;

    public override Type MetaDataType => typeof(KrConditionContextMenuMetaData);

    private string DefaultMessageID => TranslationID + "_m";

    /// <summary>
    /// Text held in the object wins, then the custom key, then the key built from the translation
    /// id.
    /// </summary>
    public string Message => preTranslated ? message : useCustomID ? customID.Translate() : KrTextManager.GetTranslation(DefaultMessageID);

    public override string GetSpecificDescription() => Message;

    public override void GetUsedLocaKeys(Dictionary<string, List<KrText>> map)
    {
        base.GetUsedLocaKeys(map);
        // Text held in the object needs no key, so none is noted for it.
        if (preTranslated) return;
        if (useCustomID) NoteText(map, customID);
        else NoteText(map, DefaultMessageID);
    }

    public override void ShowDescription()
    {
        if (Message.Length > 0) ShowDescriptionWindow(DoDescriptionAction);
    }

    public override void DoDescriptionAction()
    {
        switch (contextMenuType)
        {
            case MenuType.Location: ShowLocation(); break;
            case MenuType.Cargo: ShowCargo(); break;
            case MenuType.Machine: ShowMachine(); break;
        }
    }

    private void ShowLocation()
    {
        // The distance is measured to the centre of the location, but the camera turns to its
        // menu, if there is one.
        if (KrLocationManager.Instance.GetLocation(locationType, evoStage) is not { } location || !IsNear(location.center)) return;
        if (location.ContextMenu is { } menu && menu) KrCameraManager.Instance.LookAtPosition(menu.Position);
        location.HighlightLocation(KrHighlightControl.HighlightColor.Blue);
    }

    private void ShowCargo()
    {
        // Of several pieces with the same id only the one nearest to the camera is shown. Those
        // without a live object are dropped first, which is why obj can be used below.
        KrCargoManager.CargoRef? nearest = KrCargoManager.Instance.GetCargosById(cargoID, excludeMissionObjects: false)
            .Where(static cargo => cargo.obj)
            .MinBy(static cargo => Vector3.Distance(cargo.Position, KrCameraManager.CameraPositionBuffered));
        if (nearest is null || !IsNear(nearest.Position)) return;
        KrCameraManager.Instance.LookAtPosition(nearest.Position);
        nearest.obj!.HighlightCargo(KrHighlightControl.HighlightColor.Green, onlyRegister: false);
    }

    private void ShowMachine()
    {
        // The pattern matches a list of exactly one machine with a live instance. With none or
        // several it is unclear which to show, so nothing happens.
        if (GetRelevantMachines(selectionType, machineID, category, rank) is not [{ IsInstantiated: true } only])
            return;
        KrMachine machine = only.machineInstance!;
        if (!IsNear(machine.GetPosition())) return;
        KrCameraManager.Instance.LookAtPosition(machine.GetPosition());
        KrVisualFxSystem.Instance.RegisterMachineForComponentHighlight(only.machineID, KrHighlightControl.HighlightColor.Yellow);
        KrVisualFxSystem.Instance.ActivateComponentHighlighting();
    }

    private static bool IsNear(Vector3 place) => Vector3.Distance(place, KrCameraManager.CameraPositionBuffered) <= SIGHT;

    public override void UpdateMetaData()
    {
        base.UpdateMetaData();
        var record = (KrConditionContextMenuMetaData)metaData;
        record.preTranslated = preTranslated;
        // The key is stored even for text held in the object; preTranslated decides which of the
        // two is read.
        record.messageID = useCustomID ? customID.ToString() : DefaultMessageID;
        record.message = message;
    }

    public sealed class KrConditionContextMenuMetaData : KrMissionConditionMetaData
    {
        public bool preTranslated;
        public string messageID = "";
        public string message = "";

        public override string GetSpecificDescription() => preTranslated ? message : KrTextManager.GetTranslation(messageID);

        public override void Write(BinaryWriter writer, Type declaredType, object instance)
        {
            WriteBoolean(writer, preTranslated);
            WriteString(writer, messageID);
            WriteString(writer, message);
            base.Write(writer, declaredType, instance);
        }

        /// <summary>
        /// Reads in the order of Write: flag, key, text, then the base data.
        /// </summary>
        public override object Read(BinaryReader reader, Type declaredType, KrFile? file)
        {
            preTranslated = ReadBoolean(reader);
            messageID = ReadString(reader);
            message = ReadString(reader);
            return base.Read(reader, declaredType, file);
        }
    }
}
