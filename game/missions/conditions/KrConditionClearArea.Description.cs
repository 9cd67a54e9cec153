/*
 * Shows the player what still has to leave the place, as a text list and as highlights in the
 * world. ShowDescription hands DoDescriptionAction to the description window; that action
 * registers a wall mesh and the remaining machines and cargo, then activates the highlighting.
 * Both read the location field, so the lists are those of the moment of the call. The nested
 * record carries the location's id through saved data.
 */
using Kr.FileSystem;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;
using Kr.VisualFx;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Mission;

public sealed partial class KrConditionClearArea
{
    private const float SIGHT = 100;

    public override void ShowDescription() => ShowDescriptionWindow(DoDescriptionAction);

    public override string GetSpecificDescription()
    {
        // Without a location in hand the id is looked up among the static ones. If that fails too,
        // place is null and the text names no machines or cargo.
        KrLocation? place = location ?? KrLocationManager.Instance.staticLocations.GetValueOrDefault(locationID);
        string list = "";
        if (checkMachines && place is not null)
            list += "\n" + string.Concat(
                place.Machines.Select(static machine => Line(KrUIHelper.GetColoredMachineName(machine.machineID))));
        if (checkCargos && place is not null)
            list += "\n" + string.Concat(place.Cargos.Select(static cargo => Line(KrUIHelper.GetColoredCargoName(cargo.data.cargoID))));
        return DescriptionText.Translate(list, KrUIHelper.GetColoredLocationName(locationID));

        static string Line(string name) => $"- {name}\n";
    }

    /// <summary>Shows the place as a low wall, with what is still there.</summary>
    public override void DoDescriptionAction()
    {
        // Fewer than three corners enclose nothing, so such a place gets no wall and no
        // highlights.
        if (!showInConstructionSight || location is not { bounds.Length: > 2 } place) return;
        if (Vector3.Distance(place.center, KrCameraManager.CameraPositionBuffered) > SIGHT) return;
        KrVisualFxSystem effects = KrVisualFxSystem.Instance;
        effects.RegisterComponentHighlightMesh(WallRound(place.bounds), Matrix4x4.Identity, KrHighlightControl.HighlightColor.ClearArea);
        if (checkMachines)
            foreach (KrMachine.MachineData machine in place.Machines)
                effects.RegisterMachineForComponentHighlight(machine.machineID, KrHighlightControl.HighlightColor.Red);
        if (checkCargos)
            foreach (KrCargoManager.CargoRef cargo in place.Cargos)
                if (cargo.obj) cargo.obj.HighlightCargo(KrHighlightControl.HighlightColor.Red, onlyRegister: true);
        effects.ActivateComponentHighlighting();
    }

    /// <summary>
    /// Two vertices stand at each corner, the ground point at 2 * i and the raised one at 2 * i +
    /// 1. Four corners give 8 vertices and 24 indices.
    /// </summary>
    private Mesh WallRound(Vector3[] corners)
    {
        var vertices = new Vector3[2 * corners.Length];
        var indices = new List<int>();
        for (int i = 0; i < corners.Length; i++)
        {
            // The modulo closes the ring: with four corners, i = 3 gives next = 0.
            int next = (i + 1) % corners.Length;
            vertices[2 * i] = corners[i];
            vertices[2 * i + 1] = corners[i] + new Vector3(0, checkHeight, 0);
            indices.AddRange([2 * i, 2 * next, 2 * i + 1, 2 * i + 1, 2 * next, 2 * next + 1]);
        }
        var wall = new Mesh("Wall") { Vertices = vertices, Indices = [.. indices] };
        wall.RecalculateNormals();
        wall.RecalculateBounds();
        return wall;
    }

    public override void UpdateMetaData()
    {
        base.UpdateMetaData();
        ((KrConditionClearAreaMetaData)metaData).locationID = locationID;
    }

    public sealed class KrConditionClearAreaMetaData : KrMissionConditionMetaData
    {
        public string locationID = "";

        public override string GetSpecificDescription() => KrText.ConditionClearArea_metaDescription.Translate();

        /// <summary>
        /// The id goes ahead of the base data, and Read takes it in that order. Changing one side
        /// alone would shift everything read after it.
        /// </summary>
        public override void Write(BinaryWriter writer, Type declaredType, object instance)
        {
            WriteString(writer, locationID);
            base.Write(writer, declaredType, instance);
        }

        public override object Read(BinaryReader reader, Type declaredType, KrFile? file)
        {
            locationID = ReadString(reader);
            return base.Read(reader, declaredType, file);
        }
    }
}
