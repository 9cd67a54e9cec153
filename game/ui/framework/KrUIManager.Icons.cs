/*
 * Finds the picture for a machine, cargo, camera, place, machine category, gamepad button or
 * on-screen control. Most methods only choose a KrSprite, by a switch or by building a name and
 * parsing it into the enum; GetIcon then turns that value into its name and asks SpriteArt for the
 * picture of that name. The names of KrSprite therefore double as the names of the art, and
 * renaming one changes what is looked up. Values that the choosing methods don't know get a
 * stand-by icon, whereas GetIcon answers a number out of range with null.
 */
using Kr.Localization;
using Kr.MachineSystem;
using static Kr.UI.KrSprite;

namespace Kr.UI;

// The small pictures of the interface by what they stand for.
public partial class KrUIManager
{
    /// <summary>
    /// Enum.GetNames sorts by value, and GetIcon uses the value as an index into this array. The
    /// two agree only while the members of KrSprite count up from 0 without gaps or shared values.
    /// With values 0, 1 and 3, for example, the third name would sit at index 2 and the number 3
    /// would find nothing.
    /// </summary>
    private static readonly string[] spriteNames = Enum.GetNames<KrSprite>();

    /// <summary>The icons of a gamepad's buttons.</summary>
    public KrPlatformSpritesWrapper PlatformSprites { get; set; } = KrPlatformSpritesWrapper.OfDrawnIcons();

    /// <summary>The icon of a gamepad's button, for the usual ground.</summary>
    public static Sprite? GetPadIcon(KrMenuControllerButtons button) =>
        Instance ? Instance.PlatformSprites.GetSprite(button, SpriteColor.Default) : GamepadIcons.Find(button);

    /// <summary>The icon with this number, or null if there is none.</summary>
    public static Sprite? GetIcon(int id) => id >= 0 && id < spriteNames.Length ? SpriteArt.Find(spriteNames[id]) : null;

    /// <summary>
    /// The cast gives the position in spriteNames, so this overload shares the range check and the
    /// null result of the other.
    /// </summary>
    public static Sprite? GetIcon(KrSprite id) => GetIcon((int)id);

    /// <summary>The pair of icons for the two directions of an on-screen control.</summary>
    public static Sprite?[] GetVirtualInputIcons(KrUIVirtualInput.IconType iconType)
    {
        // The numbered list is complete.
        if (iconType == KrUIVirtualInput.IconType.Beam_In_Out)
            return [SpriteArt.Find("x64_Inputs_BeamIn"), SpriteArt.Find("x64_Inputs_BeamOut")];
        // Like the beam above, the bed goes straight to SpriteArt by name and needs no member of
        // KrSprite. Both tests come before the table, which would otherwise give these types
        // whatever stands under their numbers.
        if (iconType == KrUIVirtualInput.IconType.Bed_Up_Down)
            return [SpriteArt.Find("x64_Inputs_BedUp"), SpriteArt.Find("x64_Inputs_BedDown")];
        // A type without an entry gets the empty icon twice, so callers receive an array of two in
        // every case, though either element can be null if its art isn't found. Type 7, for
        // example, gives BucketClose and then BucketDump.
        var (first, second) = inputIcons.GetValueOrDefault((int)iconType, (x64_Inputs_Empty, x64_Inputs_Empty));
        return [GetIcon(first), GetIcon(second)];
    }

    /// <summary>
    /// The keys are the numeric values of KrUIVirtualInput.IconType, so renumbering that enum would
    /// silently change the icons. The order within a pair matters, because it becomes the order of
    /// the returned array: 6 and 16 hold the same two icons the other way round. Number 20 has no
    /// entry, while 4 and 21 share a pair.
    /// </summary>
    private static readonly Dictionary<int, (KrSprite, KrSprite)> inputIcons = new()
    {
        [1] = (x64_Inputs_Hook_Up, x64_Inputs_Hook_Down),
        [2] = (x64_Inputs_HookLeft, x64_Inputs_HookRight),
        [3] = (x64_Inputs_ShovelClose, x64_Inputs_ShovelOpen),
        [4] = (x64_Inputs_RotateUp, x64_Inputs_RotateDown),
        [5] = (x64_Inputs_RotateLeft, x64_Inputs_RotateRight),
        [6] = (x64_Inputs_MoveBackward, x64_Inputs_MoveForward),
        [7] = (x64_Inputs_BucketClose, x64_Inputs_BucketDump),
        [8] = (x64_Inputs_BoomRaise, x64_Inputs_BoomLower),
        [9] = (x64_Inputs_SwingLeft, x64_Inputs_SwingRight),
        [10] = (x64_Inputs_StickOut, x64_Inputs_StickIn),
        [11] = (x64_Inputs_BladeUp, x64_Inputs_BladeDown),
        [12] = (x64_Inputs_BladeBackward, x64_Inputs_BladeForward),
        [13] = (x64_Inputs_LoaderClose, x64_Inputs_LoaderOpen),
        [14] = (x64_Inputs_ForkUp, x64_Inputs_ForkDown),
        [15] = (x64_Inputs_ForkBackward, x64_Inputs_ForkForward),
        [16] = (x64_Inputs_MoveForward, x64_Inputs_MoveBackward),
        [17] = (x64_Inputs_Drilling_Rig_Up, x64_Inputs_Drilling_Rig_Down),
        [18] = (x64_Inputs_DrillingCylinger_Vertical_Up, x64_Inputs_DrillingCylinger_Vertical_Down),
        [19] = (x64_Inputs_Drilling_Rig_Chains_Out, x64_Inputs_Drilling_Rig_Chains_In),
        [21] = (x64_Inputs_RotateUp, x64_Inputs_RotateDown),
    };

    /// <summary>
    /// Depends on naming: each machine's small picture must be a member of KrSprite called x128_
    /// followed by the exact name of its MachineID, in the same case. A new machine without such a
    /// member still gets a picture, but the wrong one, and the log tells which name was missing.
    /// </summary>
    public static KrSprite GetMachineThumb(KrMachine.MachineID machineId)
    {
        string name = $"x128_{machineId}";
        // The prefix keeps TryParse from reading the text as a number. An id without a name in its
        // enum prints as digits, say 57, and x128_57 then fails and leads to the warning.
        if (Enum.TryParse(name, out KrSprite found)) return found;
        Log.Warning($"Can't find Sprite with Name '{name}' for MachineThumb");
        return x128_DROVIK_VX_Tractor;
    }

    /// <summary>The machine's large picture.</summary>
    [Unused]
    public static Sprite? GetMachineThumbLarge(KrMachine.MachineID machineId) =>
        Pictures.Find($"UI/Machines/{machineId}") ?? GetIcon(x128_DROVIK_VX_Tractor);

    /// <summary>The three kinds of wood look alike.</summary>
    [Unused]
    public static KrSprite GetCargoThumb(string cargoId)
    {
        // Must come before the parsing, which would look for a picture of their own under
        // x64_Wood_02 or x64_Wood_03.
        if (cargoId is "Wood_02" or "Wood_03") return x64_Wood_01;
        // Unlike a missing machine, a cargo without a picture is not logged; it just gets the
        // general icon. An empty id ends there too, unless KrSprite has a member called x64_
        // alone.
        return Enum.TryParse($"x64_{cargoId}", out KrSprite found) ? found : x50_Icons_FilterAll;
    }

    /// <summary>
    /// The camera is told by the text key of its name, so a camera with a new key needs an arm
    /// here. The two static views share one picture, and the driver's seat uses the one called
    /// Interior. Any other key gets the same x50 icon, whatever largeIcon says.
    /// </summary>
    public static KrSprite GetCameraThumb(KrText cameraName, bool largeIcon) => cameraName switch
    {
        KrText.CameraTargetOrbitStatic or KrText.CameraTargetStatic => largeIcon ? x162_CameraTargetStatic : x50_CameraTargetStatic,
        KrText.CameraTargetOrbit => largeIcon ? x162_CameraTargetOrbit : x50_CameraTargetOrbit,
        KrText.CameraTargetVehicle => largeIcon ? x162_CameraTargetVehicle : x50_CameraTargetVehicle,
        KrText.CameraTargetHook => largeIcon ? x162_CameraTargetHook : x50_CameraTargetHook,
        KrText.CameraTargetFunction => largeIcon ? x162_CameraTargetFunction : x50_CameraTargetFunction,
        KrText.CameraTargetBumper => largeIcon ? x162_CameraTargetBumper : x50_CameraTargetBumper,
        KrText.CameraTarget_DriverSeat => largeIcon ? x162_CameraTargetInterior : x50_CameraTargetInterior,
        _ => x50_Icons_Camera,
    };

    /// <summary>
    /// A type of place that has no arm here shows the lock, so a new type needs its own line.
    /// </summary>
    public static KrSprite GetLocationThumb(KrLocationType locationType) => locationType switch
    {
        KrLocationType.Homebase => x100_Icons_Homebase,
        KrLocationType.GravelPlant => x100_Icons_GravelPit,
        KrLocationType.BuildingMerchant => x100_Icons_BuildingMerchant,
        KrLocationType.VehicleTrader => x100_Icons_VehicleDealer,
        KrLocationType.MissionLocation => x100_Icons_ConstructionSite,
        KrLocationType.SteelFactory => x100_Icons_SteelFactory,
        KrLocationType.Bank => x100_Icons_Bank,
        KrLocationType.TutorialArea => x100_Icons_TutorialCourse,
        _ => x100_Icons_Lock,
    };

    /// <summary>The icon of a single category; sets of categories have none.</summary>
    [Unused]
    public static KrSprite GetMachineCategoryThumb(KrMachineCategory category) => category switch
    {
        KrMachineCategory.Hook => x100_Icons_Hook,
        KrMachineCategory.TransportGoods => x100_Icons_CargoTransport,
        KrMachineCategory.Excavator => x100_Icons_Excavator,
        KrMachineCategory.Blade => x100_Icons_DozerBlade,
        KrMachineCategory.FrontLoader => x100_Icons_FrontLoader,
        KrMachineCategory.Paving => x100_Icons_Paving,
        KrMachineCategory.TransportSoil => x100_Icons_BulkTransport,
        KrMachineCategory.TransportAsphalt => x100_Icons_AsphaltTransport,
        KrMachineCategory.TransportConcrete => x100_Icons_ConcreteMixer,
        KrMachineCategory.CompactingSoil => x100_Icons_CompactSoil,
        KrMachineCategory.CompactingAsphalt => x100_Icons_CompactAsphalt,
        KrMachineCategory.PourConcrete => x100_Icons_ConcretePump,
        KrMachineCategory.Milling => x100_Icons_Milling,
        KrMachineCategory.Ripping => x100_Icons_Ripping,
        KrMachineCategory.Coupling => x100_Icons_Coupling,
        KrMachineCategory.TransportVehicle => x100_Icons_Vehicle_Transport,
        _ => x100_Icons_None,
    };
}
