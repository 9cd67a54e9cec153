namespace Kr.Content.Machines;

/// <summary>Gives machines a place for cargo.</summary>
internal static class CargoPlaces
{
    /// <summary>Cargo that hangs so high over a full load is still shown its place.</summary>
    private const float Above = 0.6f;

    /// <summary>What stands beside the truck is not on it.</summary>
    private const float Inset = 0.1f;

    /// <summary>The model marks the "CargoArea", the middle of the front edge of the floor.</summary>
    /// <param name="cells">Across, up and along.</param>
    public static KrCargoAreaMobile AddCargoArea(this Rigging rig, uint uid, Int3 cells, KrMachineCategoryRank ranks,
        KrCouplingState coupling = KrCouplingState.Always)
    {
        SceneObject place = rig.AddAt("CargoArea");
        place.Layer = (int)KrLayer.MachineTrigger;
        place.Tag = "CargoAreaMobile";
        Vector3 size = KrCargoManager.cargoGridDimension * new Vector3(cells.x, cells.y, cells.z);
        place.Add<BoxCollider>(box =>
        {
            box.IsTrigger = true;
            box.Size = size + new Vector3(-2 * Inset, Above - Inset, -2 * Inset);
            box.Center = new Vector3(0, (size.Y + Above + Inset) / 2, -size.Z / 2);
        });
        KrCargoAreaMobile made = place.Add<KrCargoAreaMobile>(area =>
        {
            area.machineState = KrMachineState.Active;
            area.couplingState = coupling;
            area.componentOrder = 80;
            area.componentUID = uid;
            area.loadingDimensions = cells;
            area.cargoRank = ranks;
        });
        made.AddStraps();
        return made;
    }
}
