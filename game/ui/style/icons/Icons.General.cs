/*
 * Keeps drawing recipes for the signs of menus, camera views, skills and achievements. Building
 * the table draws nothing: a recipe runs when ShapeOf first needs its key, on a fresh IconPen, and
 * the finished shape is then kept by key. Find wraps that shape in a sprite kept by full name, so
 * the x30_ and x88_ forms of a name get a sprite each but share one shape. Keys stand here without
 * such a size, because Key cuts it off before the search. Machines and places are searched first,
 * so a key also present there would hide this one.
 */
namespace Kr.UI;

using static IconPen;

public static partial class Icons
{
    /// <summary>The corners of a camera's finder.</summary>
    private const string Finder = "M4 14V4h10M34 4h10v10M44 34v10H34M14 44H4V34";

    /// <summary>
    /// Order counts: Icons_Auge cuts radius 9.5 and then fills radius 5.5, leaving a clear ring 4
    /// wide. Coordinates run from about 0 to 48, middle at 24, 24: Icons_Arrow goes from 15, 6 by
    /// relative steps to 33, 24 and 15, 42. Icons_None has an empty recipe, so its name is found
    /// and gives a blank icon instead of null and a warning. Small names another key, such as
    /// Icons_Hook of the machines table, so renaming that key must be followed here. Writing a key
    /// twice raises no error: the later recipe replaces the earlier.
    /// </summary>
    private static readonly Dictionary<string, Action<IconPen>> general = new()
    {
        ["MovementComponent_Arrow"] = static p => p.Line("M24 44V16", 9).Arrow(24, 3, 0, 22),
        ["Icons_Arrow"] = p => p.Line("M15 6l18 18-18 18", 6.5f),
        ["Icons_Back"] = p => p.Line("M44 24H14", 6).Arrow(4, 24, 270, 17),
        ["Icons_Skip"] = p => p.Fill("M5 8l16 16-16 16z").Fill("M21 8l16 16-16 16z").Fill(Box(38, 8, 5.5f, 32, 1)),
        ["Icons_check"] = p => p.Line("M6 25l12.5 12.5L42 12", 7),
        ["Icons_Fail"] = p => p.Line("M9 9l30 30M39 9L9 39", 7),
        ["Icons_Plus"] = p => p.Line("M24 6v36M6 24h36", 7),
        ["Icons_Minus"] = p => p.Line("M6 24h36", 7),
        ["Icons_Info"] = p => p.Fill(Round(24, 24, 20.5f)).Hole(Round(24, 14, 3.2f)).Gap("M24 21v15", 5.5f),
        ["Icons_Help"] = p => p.Fill(Round(24, 24, 20.5f)).Gap("M17.5 19a6.5 6.5 0 1 1 9.5 5.7c-2 1.2-3 2.3-3 5.3", 4.5f)
            .Hole(Round(24, 35.5f, 2.9f)),
        ["Icons_Warning"] = p => p.Line("M24 8L42 40H6z", 5).Fill("M24 8L42 40H6z").Gap("M24 17v12", 4.8f).Hole(Round(24, 34.5f, 2.8f)),
        ["Icons_Lock"] = p => p.Line("M14 22v-7a10 10 0 0 1 20 0v7", 5).Fill(Box(8, 21, 32, 23, 2.5f)).Hole(Round(24, 30, 3.4f))
            .Gap("M24 31v7", 3.2f),
        ["Icons_Clock"] = p => p.Fill(Round(24, 24, 20.5f)).Gap("M24 11v14l9.5 5.5", 4.5f),
        ["Icons_Tasks"] = p => p.Line("M5 11l4 4 7-8M5 24l4 4 7-8", 3.8f).Fill(Box(6, 34, 8, 8, 1))
            .Line("M21 11h23M21 24.5h23M21 38h23", 5),
        ["Icons_MagnifyingGlass"] = p => p.Fill(Round(20, 20, 16)).Hole(Round(20, 20, 11)).Line("M30 30l13 13", 7),
        ["Icons_Auge"] = p => p.Fill("M2.5 24C8 14 15 9.5 24 9.5S40 14 45.5 24C40 34 33 38.5 24 38.5S8 34 2.5 24z")
            .Hole(Round(24, 24, 9.5f)).Fill(Round(24, 24, 5.5f)),
        ["Icons_Filter"] = p => p.Fill("M4 6h40L29 25v13l-10 6V25z"),
        ["Icons_Settings"] = p => p.Rays(24, 24, 0, 21, 8.5f, 8).Fill(Round(24, 24, 15.5f)).Hole(Round(24, 24, 6.5f)),
        ["Icons_MoreFunctions"] = p => p.Fill(Round(9, 24, 5)).Fill(Round(24, 24, 5)).Fill(Round(39, 24, 5)),
        ["Icons_Controller"] = p =>
            p.Fill("M13 11h22c7 0 10 10 10.5 21 .2 7-6.5 8-9.5 2l-2.5-5h-19l-2.5 5c-3 6-9.7 5-9.5-2C3 21 6 11 13 11z")
                .Gap("M15 16v9M10.5 20.5h9", 3.2f).Hole(Round(31, 23, 2.2f)).Hole(Round(36, 18, 2.2f)),
        ["Icons_Camera"] = p => p.Fill("M4 13h9l4-6h14l4 6h9v28h-40z").Hole(Round(24, 26, 9)).Fill(Round(24, 26, 5)),
        ["Icons_Map"] = p => p.Fill("M4 10l11-4v32l-11 4z").Fill("M18 6l12 4v32l-12-4z").Fill("M33 10l11-4v32l-11 4z"),
        ["Icons_Places"] = p => p.Fill("M24 46C15 34 8 27 8 18a16 16 0 0 1 32 0c0 9-7 16-16 28z").Hole(Round(24, 18, 6.5f)),
        ["Icons_World"] = p => p.Fill(Round(24, 24, 20.5f))
            .Gap("M4 24h40M24 3v42M24 3.5c-14 13-14 28 0 41M24 3.5c14 13 14 28 0 41", 2.3f),
        ["Icons_Cloud"] = p => p.Fill("M14 38a10.5 10.5 0 0 1-1-21 12.5 12.5 0 0 1 24-1 11 11 0 0 1-2 22z"),
        ["Icons_CloudSync"] = p => p.Fill("M14 40a10.5 10.5 0 0 1-1-21 12.5 12.5 0 0 1 24-1 11 11 0 0 1-2 22z")
            .Gap("M17 28a7.5 7.5 0 0 1 13-4M31 31a7.5 7.5 0 0 1-13 4", 2.8f).Hole("M33.5 19v8h-8zM14.5 40v-8h8z"),
        ["Icons_SavedGames"] = p => p.Fill("M5 7l2-2h28l8 8v28l-2 2h-34l-2-2z").Hole(Box(13, 5, 18, 11, 0)).Fill(Box(23, 7, 5, 7, .5f))
            .Hole(Box(11, 24, 26, 15, 1)).Fill(Box(15, 27.5f, 18, 2.8f, .5f)).Fill(Box(15, 32.5f, 12, 2.8f, .5f)),
        ["Icons_Mail"] = p => p.Fill(Box(3, 9, 42, 30, 2.5f)).Gap("M5 12l19 15 19-15", 3),
        ["Icons_Phone"] = p => p.Fill("M6 8l7-4 7 11-5 5c2 6 7 11 13 13l5-5 11 7-4 7c-2 3-9 2-15-1C16 36 9 28 6 20 4 14 4 10 6 8z"),
        ["Icons_Enter"] = p => p.Fill("M20 4h24v40H20v-9h6v3h12V10H26v3h-6z").Line("M3 24h17", 5.5f).Arrow(32, 24, 90, 14),
        ["Icons_CoffeeBreak"] = p => p.Fill("M5 19h29v13c0 7-4 11-10 11h-9c-6 0-10-4-10-11z").Line("M33 23h5a5 5 0 0 1 0 11h-5", 4)
            .Line("M13 15c-3-3 3-5 0-10M21 15c-3-3 3-5 0-10", 3),
        ["Icons_CycleDay"] = p => p.Fill(Round(24, 24, 9.5f)).Rays(24, 24, 13.5f, 21, 4.2f, 8),
        ["Icons_CycleNight"] = p => p.Fill("M20 4a20.5 20.5 0 1 0 24 24A17 17 0 0 1 20 4z"),
        ["Icons_Difficulty"] = p => p.Fill(Box(5, 30, 10, 14, 1)).Fill(Box(19, 18, 10, 26, 1)).Fill(Box(33, 5, 10, 39, 1)),
        ["Icons_Speed"] = p => p.Line("M9.5 38a19 19 0 1 1 29 0", 5).Fill("M33 14L27 31a4.5 4.5 0 1 1-6-5z"),
        ["CameraTargetHook"] = p => p.Line(Finder, 4).Small("Icons_Hook", 24, 24, 30),
        ["CameraTargetFunction"] = p => p.Line(Finder, 4).Small("Icons_Excavator", 24, 23, 28),
        ["CameraTargetInterior"] = p => p.Line(Finder, 4).Small("Icons_Drive", 24, 24, 27),
        ["CameraTargetBumper"] = p => p.Line(Finder, 4).Small("Icon_Skill_Transport", 24, 24, 27),
        ["CameraTargetStatic"] = p => p.Fill(Box(4, 8, 28, 18, 2)).Fill("M34 14l10-5v16l-10-5z")
            .Line("M18 28v6M18 32l-10 12M18 32l10 12M18 30v14", 3.5f),
        ["CameraTargetOrbit"] = p => p.Line("M4 26c0-6 9-10 20-10s20 4 20 10c0 3-2 5-6 7", 4).Arrow(29, 37, 250, 12)
            .Over(Round(24, 20, 10)).Hole(Round(24, 20, 4.5f)),
        ["CameraTargetVehicle"] = p => p.Fill("M4 27v-8h6l4-9h16l6 9h6l2 8z").Hole("M17 13.5h11l3 5.5h-16z").Wheels(30, 6, 13, 35)
            .Line("M12 43h24", 3.5f),
        ["RatingStars"] = p => p.Fill("M24 3l6.4 13.8 15 1.9-11.1 10.3 2.9 14.9L24 36.6 10.8 43.9l2.9-14.9L2.6 18.7l15-1.9z"),
        ["Icon_Skill_Transport"] = p => p.Fill("M17 4h14l13 40h-40z").Gap("M24 6v7M24 18v8M24 32v10", 4),
        ["Icon_Skill_Earthmoving"] = p => p.Fill("M3 44l13-21 7 8 9-14 13 27z").Line("M29 4l9 9", 4).Fill("M36 15l7-7 2 9-5 4z"),
        ["Icon_Skill_Business"] = p => p.Line("M5 38l12-12 8 7L41 14", 5).Arrow(45, 9, 40, 14).Fill(Box(4, 41, 40, 4, 1)),
        ["Icon_Skill_MoneyXP"] = p => p.Fill("M24 3l5 10.5 11 1.5-8 8 2 11.5L24 29l-10 5.5L16 23l-8-8 11-1.5z").Line("M6 41h36", 5),
        ["Icon_Skill_Abrasion"] = p => p.Fill("M24 3l18 6v13c0 11-7 18-18 23C13 40 6 33 6 22V9z").Gap("M15 23l7 7 12-13", 4.5f),
        ["map_arrow"] = p => p.Fill("M24 3l16 40-16-9-16 9z"),
        ["way_arrow"] = p => p.Fill("M24 1l11 20h-7v26h-8V21h-7z"),
        ["Icons_Accelerate"] = p => p.Line("M10 30l14-14 14 14M10 43l14-14 14 14", 5.5f),
        ["Icons_Brake"] = p => p.Fill(Round(24, 24, 13)).Gap("M24 16v10", 4).Hole(Round(24, 31, 2.3f))
            .Line("M9 8a22 22 0 0 0 0 32M39 8a22 22 0 0 1 0 32", 4.5f),
        ["Achievement_FinishedMissions"] = p => p.Fill("M12 4h24v12c0 8-5 13-12 13S12 24 12 16z")
            .Line("M12 8H5c0 8 3 12 9 13M36 8h7c0 8-3 12-9 13", 3.5f).Fill("M21 28h6v8h7v8h-20v-8h7z"),
        ["Achievement_Background_01"] = p => p.Fill("M24 2l19 11v22L24 46 5 35V13z"),
        ["Achievement_RedLightStreak"] = p => p.Fill(Box(14, 3, 20, 42, 5)).Hole(Round(24, 12.5f, 4.5f)).Hole(Round(24, 24, 4.5f))
            .Hole(Round(24, 35.5f, 4.5f)),
        ["Achievement_OnlyJesusWalksOnWater"] = p => p.Small("Icons_Vehicle", 24, 16, 30)
            .Line("M2 36c5-5 9-5 14.5 0s9.5 5 15 0 9.5-5 14.5 0M2 45c5-5 9-5 14.5 0s9.5 5 15 0 9.5-5 14.5 0", 3.5f),
        ["Icon_PauseBars"] = p => p.Fill(Box(10, 6, 10, 36)).Fill(Box(28, 6, 10, 36)),
        ["Icon_SelectionCircle"] = p => p.Fill(Round(24, 24, 21)).Hole(Round(24, 24, 16)),
        ["Icon_SkillButton_Normal"] = p => p.Fill("M24 2l19 11v22L24 46 5 35V13z").Hole("M24 7.5l14.5 8.3v16.4L24 40.5 9.5 32.2V15.8z"),
        ["Icon_SkillButton_Active"] = p => p.Fill("M24 2l19 11v22L24 46 5 35V13z").Gap("M14 25l7 7 13-14", 5),
        ["Icon_SkillButton_Disabled"] = p => p.Fill("M24 2l19 11v22L24 46 5 35V13z").Gap("M15 24h18", 5),
        ["Icons_None"] = p => { },
        ["Icons_AddScreenshot"] = p => p.Small("Icons_Camera", 21, 27, 40).SmallOver("Icons_Plus", 38, 12, 18),
        ["Icons_Facebook"] = p => p.Line("M35 10L12 24l23 14", 4).Over(Round(36, 10, 7)).Over(Round(12, 24, 7)).Over(Round(36, 38, 7)),
        ["Icons_CornerBadge"] = p => p.Fill("M4 4h40v40z"),
        ["Icons_ResetCargo"] = p => p.Small("Icons_ResetMachine", 24, 24, 48).Fill(Box(17.5f, 18.5f, 13, 13, 1)),
        ["Icons_ResetToHomebase"] = p => p.Small("Icons_ResetMachine", 24, 24, 48).Fill("M15 25l9-8 9 8v7h-18z"),
        ["Icons_ProgressSetDrillingPipe"] = p => p.Fill(Box(19, 3, 10, 32, 1)).Gap("M17 13l14-5M17 22l14-5M17 31l14-5", 2.5f)
            .Fill("M19 37h10l-5 9z").Fill(Box(3, 31, 13, 5, 1)).Fill(Box(32, 31, 13, 5, 1)),
        ["Icons_ToggleHorizontalExtension"] = p => p.Line("M14 24h20", 5).Arrow(3, 24, 270, 13).Arrow(45, 24, 90, 13)
            .Fill(Box(20, 8, 8, 8, 1)).Fill(Box(20, 32, 8, 8, 1)),
        ["Icons_ToggleVerticalExtension"] = p => p.Line("M24 14v20", 5).Arrow(24, 3, 0, 13).Arrow(24, 45, 180, 13)
            .Fill(Box(8, 20, 8, 8, 1)).Fill(Box(32, 20, 8, 8, 1)),
        ["Icons_ZE28_Connect"] = p => p.Fill(Box(17, 2, 14, 14, 1)).Fill(Box(17, 32, 14, 14, 1)).Arrow(24, 29, 180, 10)
            .Line("M5 24h8M35 24h8", 4),
        ["Icons_ZE28_Disconnect"] = p => p.Fill(Box(17, 2, 14, 12, 1)).Fill(Box(17, 34, 14, 12, 1)).Arrow(24, 17, 0, 7)
            .Arrow(24, 31, 180, 7).Line("M5 24h8M35 24h8", 4),
    };
}
