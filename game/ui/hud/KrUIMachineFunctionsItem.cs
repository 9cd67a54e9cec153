/*
 * Builds and fills one icon plate in the row of machine functions. Build makes the plate with
 * empty pictures and a group for the working height beside them. SetFunction then chooses the
 * pictures, shows or hides that group, and sets and returns the width, which KrUIMachineFunctions
 * adds up to see what fits. Items are used again for other functions, so SetFunction must set
 * everything that an earlier function may have left.
 */
using System.Numerics;
using Kr.Localization;
using Kr.MachineSystem;
using static Kr.MachineSystem.KrMachine.MachineData;

namespace Kr.UI;

/// <summary>One thing that a machine can do, how well, and how high it reaches.</summary>
public sealed class KrUIMachineFunctionsItem : KrBehaviour
{
    public const int Height = 64;

    /// <summary>
    /// The row also reckons its limits with this width, so they hold for items without a working
    /// height. A wide item takes twice as much.
    /// </summary>
    internal const int Narrow = 64;
    private const int Wide = 128;

    public Image spriteRank = null!, spriteFunction = null!;
    public SceneObject groupWorkingHeight = null!;
    public KrUIText labelWorkingHeight = null!;

    internal static KrUIMachineFunctionsItem Build(SceneObject row)
    {
        Image plate = row.AddChild<Image>("Function");
        plate.Color = Palette.Control;
        plate.Corner = Kit.Corner;
        plate.IsPointerTarget = false;
        plate.UiRect.Pin(new(0, 1), new(0.5f), Vector2.Zero, new(Narrow, Height));
        Kit kit = Kit.In(plate.Object);
        // The group begins where the narrow plate ends, from 64 to 128, so it lies on the plate
        // only after SetFunction has made it wide.
        Kit high = kit.Group(new(Narrow, 0, Wide - Narrow, Height), "Working height");
        return plate.Object.Add<KrUIMachineFunctionsItem>(i =>
        {
            i.spriteFunction = kit.Icon((Sprite?)null, Narrow / 2, 26, 40, Palette.Text);
            i.spriteRank = kit.Icon((Sprite?)null, Narrow - 14, Height - 14, 24, Palette.Yellow);
            i.labelWorkingHeight = high.Label<KrUIText>(high.Area, "", Lettering.SmallStrong, Palette.Text, TextAlign.Center);
            i.groupWorkingHeight = high.Parent;
        });
    }

    public void SetActive(bool active) => Object.SetActive(active);

    /// <summary>Shows a function and returns the width of its icon.</summary>
    public int SetFunction(FunctionCategory function, bool showWorkingHeight)
    {
        // A height of 0 or less is not shown even if asked for, and the item stays narrow.
        bool isWide = showWorkingHeight && function.workingHeight > 0;
        groupWorkingHeight.SetActive(isWide);
        if (isWide) labelWorkingHeight.Content = Written.Number(function.workingHeight, "0.0");
        // Several ranks at once, or none, count as the lowest.
        int rank = Enum.IsDefined(function.rank) && BitOperations.IsPow2((uint)function.rank) ? BitOperations.Log2((uint)function.rank) : 0;
        // The rank is a single bit, and its position is added to the first picture: 1 gives Rank1,
        // 2 the next, 4 the one after that. The rank pictures must therefore follow one another in
        // KrSprite. A value of 0 has no single bit and keeps the first.
        spriteRank.Sprite = KrUIManager.GetIcon(KrSprite.x64_Icons_MachineFunction_Rank1 + rank);
        spriteFunction.Sprite = KrUIManager.GetIcon(IconOf(function.category));
        int width = isWide ? Wide : Narrow;
        // The row's layout doesn't control widths, so the item sets its own. The returned number
        // must be the same, or the row would count wrongly. Whether the item is seen is decided by
        // the caller afterwards, once it knows that it fits.
        Object.UiRect.Width = width;
        return width;
    }

    /// <summary>
    /// A category without a case of its own gets the Drive picture, so a new one shows that until
    /// it is added here.
    /// </summary>
    internal static KrSprite IconOf(KrMachineCategory category) => category switch
    {
        KrMachineCategory.Hook => KrSprite.x40_Icons_Hook,
        KrMachineCategory.TransportGoods => KrSprite.x40_Icons_TransportGoods,
        KrMachineCategory.Excavator => KrSprite.x40_Icons_Excavator,
        KrMachineCategory.Blade => KrSprite.x40_Icons_Blade,
        KrMachineCategory.FrontLoader => KrSprite.x40_Icons_FrontLoader,
        KrMachineCategory.Paving => KrSprite.x40_Icons_Paving,
        KrMachineCategory.TransportSoil => KrSprite.x40_Icons_TransportSoil,
        KrMachineCategory.TransportAsphalt => KrSprite.x40_Icons_TransportAsphalt,
        KrMachineCategory.TransportConcrete => KrSprite.x40_Icons_TransportConcrete,
        KrMachineCategory.CompactingSoil => KrSprite.x40_Icons_CompactingSoil,
        KrMachineCategory.CompactingAsphalt => KrSprite.x40_Icons_CompactingAsphalt,
        KrMachineCategory.PourConcrete => KrSprite.x40_Icons_PourConcrete,
        KrMachineCategory.Milling => KrSprite.x40_Icons_Milling,
        KrMachineCategory.Ripping => KrSprite.x40_Icons_Ripping,
        KrMachineCategory.Coupling => KrSprite.x40_Icons_Coupling,
        KrMachineCategory.TransportVehicle => KrSprite.x40_Icons_TransportMachine,
        KrMachineCategory.ForkLift => KrSprite.x40_Icons_Forklift,
        _ => KrSprite.x40_Icons_Drive,
    };
}
