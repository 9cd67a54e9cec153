/*
 * Gives the pictures for what a control does to a machine, mostly the part that moves and an arrow
 * for its way, and the rank signs of machine functions. This table is searched last, so a recipe
 * here is used only for a key that machines, places and general do not hold. The hook pictures
 * borrow Icons_Hook from the machines table by name and change with it. ScreenControlIcons asks
 * for Inputs_RotateLeft and Inputs_RotateRight with x64_ in front, to show steering on a machine
 * without tracks; Key takes the size off before the search.
 */
namespace Kr.UI;

using static IconPen;

public static partial class Icons
{
    /// <summary>
    /// Arrow angles are degrees clockwise from up: 90 is right, 180 down, 270 left. A shaft stops
    /// short of its arrow's point: in Inputs_MoveForward the line ends at y 18 and the arrow stands
    /// at y 4. Many opposite moves are mirrored by hand, so change both. Sideways, x becomes 48 - x
    /// and the angle 360 - angle: Inputs_SwingLeft has 4 and 228, Inputs_SwingRight 44 and 132.
    /// Upside down, y becomes 48 - y and the angle 180 - angle: 11 and 318 in Inputs_RotateUp
    /// become 37 and 222. Mirrored arcs also need their sweep flag flipped.
    /// </summary>
    private static readonly Dictionary<string, Action<IconPen>> inputs = new()
    {
        ["Inputs_BoomRaise"] = p => p.Line("M6 42L16 18l14 5", 5.5f).Fill(Round(7, 40, 4.5f)).Line("M39 34V17", 4.5f).Arrow(39, 4, 0, 12),
        ["Inputs_BoomLower"] = p => p.Line("M6 36L16 12l14 5", 5.5f).Fill(Round(7, 34, 4.5f)).Line("M39 14v17", 4.5f)
            .Arrow(39, 44, 180, 12),
        ["Inputs_StickOut"] = p => p.Line("M5 10h14l5 26", 5.5f).Fill(Round(19, 10, 4.5f)).Line("M29 28h7", 4.5f).Arrow(46, 28, 90, 11),
        ["Inputs_StickIn"] = p => p.Line("M43 10H29l-5 26", 5.5f).Fill(Round(29, 10, 4.5f)).Line("M19 28h-7", 4.5f).Arrow(2, 28, 270, 11),
        ["Inputs_BeamOut"] = p => p.Fill(Box(2, 17, 20, 14, 2)).Line("M22 24h13", 5).Arrow(46, 24, 90, 13),
        ["Inputs_BeamIn"] = p => p.Fill(Box(2, 17, 20, 14, 2)).Line("M46 24H36", 5).Arrow(25, 24, 270, 13),
        ["Inputs_BedUp"] = p => p.Line("M3 42h30", 5).Fill("M6 35L2 25 27 9l6 10z").Line("M41 40V20", 4.5f).Arrow(41, 7, 0, 12),
        ["Inputs_BedDown"] = p => p.Line("M3 42h30", 5).Fill("M3 24h29v12H3z").Line("M41 8v20", 4.5f).Arrow(41, 41, 180, 12),
        ["Inputs_BucketClose"] = p => p.Fill("M17 10h22v8c0 11-7 19-18 21l-5-6 5-6z").Line("M14 12C5 17 4 27 8 34", 4)
            .Arrow(11.5f, 43, 155, 11),
        ["Inputs_BucketDump"] = p => p.Fill("M9 10h22v8c0 11-7 19-18 21l-5-6 5-6z").Line("M36 36c7-4 9-12 6-20", 4).Arrow(38, 7, 335, 11),
        ["Inputs_SwingLeft"] = p => p.Fill(Box(14, 26, 20, 18, 2)).Fill(Box(21, 14, 6, 14, 1)).Line("M40 20C36 9 22 4 12 11", 4)
            .Arrow(4, 18, 228, 12),
        ["Inputs_SwingRight"] = p => p.Fill(Box(14, 26, 20, 18, 2)).Fill(Box(21, 14, 6, 14, 1)).Line("M8 20C12 9 26 4 36 11", 4)
            .Arrow(44, 18, 132, 12),
        ["Inputs_BladeUp"] = p => p.Fill("M9 12l5-2c-4 9-4 18 2 27l-5 3c-7-9-7-19-2-28z").Line("M32 42V18", 5.5f).Arrow(32, 6, 0, 14),
        ["Inputs_BladeDown"] = p => p.Fill("M9 12l5-2c-4 9-4 18 2 27l-5 3c-7-9-7-19-2-28z").Line("M32 6v24", 5.5f).Arrow(32, 42, 180, 14),
        ["Inputs_RotateLeft"] = p => p.Line("M10 30a15 15 0 1 0 6-18", 5).Arrow(8, 17, 255, 14),
        ["Inputs_RotateRight"] = p => p.Line("M38 30a15 15 0 1 1-6-18", 5).Arrow(40, 17, 105, 14),
        ["Inputs_MoveForward"] = p => p.Line("M24 44V18", 6).Arrow(24, 4, 0, 17),
        ["Inputs_MoveBackward"] = p => p.Line("M24 4v26", 6).Arrow(24, 44, 180, 17),
        ["Inputs_RotateUp"] = p => p.Fill(Round(9, 38, 5)).Line("M12 38h28", 5).Line("M30 31A22 22 0 0 0 22 18", 4)
            .Arrow(15, 11, 318, 12),
        ["Inputs_RotateDown"] = p => p.Fill(Round(9, 10, 5)).Line("M12 10h28", 5).Line("M30 17A22 22 0 0 1 22 30", 4)
            .Arrow(15, 37, 222, 12),
        ["Inputs_BladeForward"] = p => p.Fill("M9 12l5-2c-4 9-4 18 2 27l-5 3c-7-9-7-19-2-28z").Line("M19 24h14", 5.5f)
            .Arrow(45, 24, 90, 14),
        ["Inputs_BladeBackward"] = p => p.Fill("M39 12l-5-2c4 9 4 18-2 27l5 3c7-9 7-19 2-28z").Line("M29 24H15", 5.5f)
            .Arrow(3, 24, 270, 14),
        ["Inputs_ForkUp"] = p => p.Line("M9 5v33h20", 5).Line("M34 34V16", 5).Arrow(34, 4, 0, 13),
        ["Inputs_ForkDown"] = p => p.Line("M9 5v33h20", 5).Line("M34 8v18", 5).Arrow(34, 38, 180, 13),
        ["Inputs_ForkForward"] = p => p.Line("M7 5v36h22", 5).Line("M16 22h16", 5).Arrow(44, 22, 90, 13),
        ["Inputs_ForkBackward"] = p => p.Line("M7 5v36h22", 5).Line("M44 22H28", 5).Arrow(15, 22, 270, 13),
        ["Inputs_Hook_Up"] = p => p.Small("Icons_Hook", 17, 24, 44).Line("M39 40V20", 5).Arrow(39, 6, 0, 12),
        ["Inputs_Hook_Down"] = p => p.Small("Icons_Hook", 17, 24, 44).Line("M39 8v20", 5).Arrow(39, 42, 180, 12),
        // The arrows pass before the hook: that is how the near side of a load goes, which the player sees from above.
        ["Inputs_HookLeft"] = p => p.Small("Icons_Hook", 24, 18, 36).Line("M40 28C36 39 22 44 12 37", 4).Arrow(4, 30, 312, 12),
        ["Inputs_HookRight"] = p => p.Small("Icons_Hook", 24, 18, 36).Line("M8 28C12 39 26 44 36 37", 4).Arrow(44, 30, 48, 12),
        ["Inputs_Drilling_Rig_Up"] = p => p.Fill(Box(8, 3, 9, 34, 1)).Fill("M8 39h9l-4.5 7z").Line("M33 42V18", 5).Arrow(33, 5, 0, 14),
        ["Inputs_Drilling_Rig_Down"] = p => p.Fill(Box(8, 3, 9, 34, 1)).Fill("M8 39h9l-4.5 7z").Line("M33 5v24", 5)
            .Arrow(33, 43, 180, 14),
        ["Inputs_Drilling_Rig_Empty"] = p => p.Fill(Box(19.5f, 2, 9, 22, 1)).Fill("M19.5 26h9l-4.5 7z").Fill(Box(8, 12, 5, 5, 1))
            .Fill(Box(35, 12, 5, 5, 1)).Fill(Box(4, 23, 5, 5, 1)).Fill(Box(39, 23, 5, 5, 1)).Fill("M2 46l8-12 8 12zM30 46l8-12 8 12z"),
        ["Inputs_Drilling_Rig_Chains_Out"] = p => p.Fill(Box(14, 5, 7, 38, 3)).Fill(Box(27, 5, 7, 38, 3)).Arrow(2, 24, 270, 9)
            .Arrow(46, 24, 90, 9),
        ["Inputs_Drilling_Rig_Chains_In"] = p => p.Fill(Box(3, 5, 7, 38, 3)).Fill(Box(38, 5, 7, 38, 3)).Arrow(22.5f, 24, 90, 9)
            .Arrow(25.5f, 24, 270, 9),
        ["Inputs_Hold"] = p => p.Fill(Round(24, 24, 21)).Hole(Round(24, 24, 16.5f)).Fill(Round(24, 24, 10)),
        ["Icons_MachineFunction_Rank4"] = p => p.Line("M10 16l14-9 14 9M10 26l14-9 14 9M10 36l14-9 14 9M10 46l14-9 14 9", 4.5f),
        ["Icons_MachineFunction_Rank1"] = p => p.Line("M10 30l14-9 14 9", 5),
        ["Icons_MachineFunction_Rank2"] = p => p.Line("M10 25l14-9 14 9M10 36l14-9 14 9", 5),
        ["Icons_MachineFunction_Rank3"] = p => p.Line("M10 20l14-9 14 9M10 31l14-9 14 9M10 42l14-9 14 9", 5),
        ["Icons_MachineFunction_WorkingHeight"] = p => p.Line("M8 5h16M8 43h16", 4).Line("M16 14v20", 4).Arrow(16, 7, 0, 9)
            .Arrow(16, 41, 180, 9).Line("M30 43V14l14-6", 4.5f),
    };
}
