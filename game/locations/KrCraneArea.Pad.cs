using Kr.MachineSystem;
using Kr.Scene.Terrain;
using Kr.UI;
using static Kr.UI.KrUIHUDHelpController;

namespace Kr;

// The pad itself: a location, something to tap, markings, and firm ground.
public partial class KrCraneArea
{
    /// <summary>Widths of the pad between which its markings grow, and how large they are at the wider one.</summary>
    private const float SmallPad = 7, LargePad = 10, LargeMarkings = 1.4f;

    private SceneObject? locationIndicator, craneareaVisual;

    private void SetUp()
    {
        string uid = Guid.NewGuid().ToString();
        Location = KrLocationManager.RegisterLocation(uid, KrLocationType.CraneArea, bounds, [CenterPoint],
            KrLocation.CheckForTypes.Everything, checkForHeight: false, checkHeight: 10, enterOnCompleteOverlap: false);
        locationIndicator = MakeIndicator(uid);
        SetupAreaVisuals(true);
        FirmGround();
        CraneAreaInitialized = true;
        CalculatePossibleMachines();
        // A crane that a saved game has left here.
        CurrentMachine = KrMachineManager.Instance.ActiveMachineData.Find(data =>
            AllowedMachines.Contains(data.machineID) && data.machineInstance
            && Location!.ContainsPosition(data.machineInstance.GetPosition()));
        TellOfMenu();
    }

    /// <summary>Whoever stands on the site is told the key that opens the pad's menu, as long as there is a pad.</summary>
    private static void TellOfMenu()
    {
        KrUIHUDController.RemoveHelpItem(HelpType.LocationMenu);
        if (KrMachineManager.CurrentMachineData is { } data)
            KrUIHUDController.CheckLocationHelpItem(data, HelpType.LocationMenu, KrMenuControllerButtons.A);
    }

    private SceneObject MakeIndicator(string uid)
    {
        var indicator = new SceneObject("CraneArea", mission!.Object) { Layer = (int)KrLayer.ContextMenuTrigger };
        indicator.Transform.SetPose(CenterPoint.position, CenterPoint.rotation);
        indicator.Add<BoxCollider>(box =>
        {
            box.IsTrigger = true;
            box.Size = new Vector3(baseSize, highlightColliderHeight, baseSize);
            box.Center = new Vector3(0, highlightColliderHeight / 2, 0);
        });
        // Without a material, so that it is seen only while the pad is pointed out.
        indicator.Add<MeshRenderer>(shape =>
            shape.Mesh = KrMeshCreator.CubeCenterBottom(baseSize, highlightColliderHeight, baseSize, "CraneArea_" + uid));
        indicator.Add<KrLocationContextMenu>(menu => menu.locationUID = uid).Init();
        return indicator;
    }

    private void Remove()
    {
        ClearMachine();
        if (Location is { } place) KrLocationManager.UnregisterLocation(place.uid);
        Location = null;
        if (locationIndicator) locationIndicator.Destroy();
        locationIndicator = null;
        SetupAreaVisuals(false);
        CraneAreaInitialized = false;
        TellOfMenu();
    }

    /// <summary>Shows or hides the markings on the ground.</summary>
    public void SetupAreaVisuals(bool value)
    {
        if (!value)
        {
            if (craneareaVisual) craneareaVisual.Destroy();
            craneareaVisual = null;
            return;
        }
        if (craneareaVisual || !mission) return;
        craneareaVisual = Resources.Create("CraneAreaFX_Decal", CenterPoint.position, CenterPoint.rotation, mission.Object);
        if (!craneareaVisual) return;
        float share = Math.Clamp((baseSize - SmallPad) / (LargePad - SmallPad), 0, 1);
        craneareaVisual.Transform.LocalScale = new Vector3(float.Lerp(1, LargeMarkings, share));
    }

    /// <summary>A crane needs ground that does not give.</summary>
    private void FirmGround()
    {
        const float Texel = KrTerrainManager.SITE_TERRAIN_RESOLUTION;
        KrMath.PolygonExtents(bounds, out Vector3 min, out Vector3 max);
        for (float x = min.X; x < max.X; x += Texel)
            for (float z = min.Z; z < max.Z; z += Texel)
            {
                var place = new Vector3(x, 0, z);
                if (KrMath.PointInPolygon(bounds, place))
                    KrTerrainManager.AddStateAtWorldPosition(place, TerrainDataState.COMPACTED, checkCondition: true);
            }
    }
}
