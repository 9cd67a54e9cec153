/*
 * Holds the recipes for machines, their tools, and the work done with them or their cargo. This
 * table is searched first, so a key here wins over the same key in places, general or inputs. Some
 * recipes double as building blocks: general sets Icons_Excavator and Icons_Drive into the camera
 * finder and adds a middle sign to Icons_ResetMachine, and inputs puts arrows beside Icons_Hook.
 * Changing one of these changes those icons too. A recipe keeps nothing itself: it draws into the
 * pen it is handed, and ShapeOf stores the result and does not run it again for that key.
 */
namespace Kr.UI;

using static IconPen;

public static partial class Icons
{
    /// <summary>
    /// Recipes build from back to front: Icons_FrontLoader fills the body, cuts the window, draws
    /// the arm and then lays the bucket on top with Over. The six recipes that start with Truck add
    /// their load afterwards, mostly ending near y 27.5, as Icons_BulkTransport does with 18.5 plus
    /// 9. A window must stay inside its body: in Icons_Excavator the cab starts at x 11 and slants
    /// out to 25, and the window reaches from 14 to 21.5. Keep the middle of Icons_ResetMachine
    /// empty, because Icons_ResetCargo fills a box there from x 17.5 to 30.5.
    /// </summary>
    private static readonly Dictionary<string, Action<IconPen>> machines = new()
    {
        ["Icons_Excavator"] = p => p.Fill(Box(3, 37, 26, 8, 4)).Hole(Box(9, 40, 14, 2, 1)).Fill("M5 34.5v-8l2-2h4v-8l2-2h7.5l4.5 10v10z")
            .Hole("M14 18h4.8l2.7 6h-7.5z").Line("M22.5 30L30 9.5L41 20.5", 4.5f).Over("M36 22.5h9.5v4.5a9 9 0 0 1-9 9l-3.5-3.5 3-3z"),
        ["Icons_DozerBlade"] = p => p.Fill(Box(3, 33, 28, 11, 5.5f)).Hole(Box(9.5f, 37, 15, 3, 1.5f)).Fill("M6 30.5v-8h4v-11h12v11h9v8z")
            .Hole(Box(13, 14.5f, 6, 6, 1)).Fill("M39 14l4-1.5c-3 9-3 19 2.5 29l-4 2.5c-6.5-9-7-20-2.5-30z").Line("M31 38h8", 3.5f),
        ["Icons_FrontLoader"] = p => p.Fill("M4 31v-10h8v-10h12v10h5l4 6v6z").Hole(Box(15, 14.5f, 6, 6.5f, 1)).Line("M23 24h9l7 9", 4)
            .Over("M34.5 40l8-13 3 2-2 6 2 8.5h-10z").Wheels(37, 7, 12, 28),
        ["Icons_Hook"] = p => p.Fill(Box(16, 9, 16, 10, 2)).Line("M24 2.5v8", 3.5f)
            .Line("M24 18v5.5c5.5 1 8.5 4.2 8.5 8.7a8.7 8.7 0 0 1-17.4 0", 4.5f).Arrow(14.6f, 24.5f, 0, 9).Hole(Round(24, 14, 2)),
        ["Icons_Forklift"] = p => p.Fill("M4 36v-11l3-3h4v-13h11l7 14v13z").Hole("M14 12.5h6l4.7 9.5h-10.7z").Line("M33 6v35", 4)
            .Line("M33 39h12", 4).Fill(Box(36.5f, 25, 8.5f, 9.5f)).Wheels(37.5f, 6, 11, 25),
        ["Icons_Paving"] = p => p.Fill("M4 13l3-2h10l2 9h7v-10h13l2 10h4v9h-41z").Hole("M29 13h7.5l1.3 7H29z").Wheels(30, 5.5f, 13, 27)
            .Fill("M3 39.5h20l4 4h18v2.5h-42z").Fill(Box(36, 31, 9, 9, 1)),
        ["Icons_Milling"] = p => p.Teeth(24, 20, 12, 20, 9).Fill(Round(24, 20, 13.5f)).Hole(Round(24, 20, 5))
            .Fill(Box(3, 29, 7, 16, 1)).Fill("M12 41h33v4H12z"),
        ["Icons_Ripping"] = p => p.Fill(Box(4, 5, 40, 6))
            .Line("M11 10v14c0 7 4 11 10 13M24 10v12c0 6 3 10 9 12M36.5 10v10c0 4 2 6 6 8", 4.5f).Fill("M3 40h42v4h-42z"),
        ["Icons_CompactSoil"] = p => p.Fill("M17 27v-9l3-11h13v11h11v10h-14z").Hole("M23 10.5h6.5v7.5h-8.5z").Wheels(35, 7, 36)
            .Over(Round(15, 33, 9.5f)).Studs(15, 33, 6.2f, 1.3f, 8).Fill("M3 44.5h42v2h-42z"),
        ["Icons_CompactAsphalt"] = p => p.Fill("M4 28v-8h8l3-12h16v12h13v8z").Hole("M18 11.5h9.5v8.5h-11.7z")
            .Over(Round(12.5f, 33, 8.5f)).Over(Round(35.5f, 33, 8.5f)).Hole(Round(12.5f, 33, 2.5f)).Hole(Round(35.5f, 33, 2.5f))
            .Fill("M3 43.5h42v3h-42z"),
        ["Icons_ConcreteMixer"] = p => p.Truck().Over("M5 14l8-4 14 6 2 11-15 2-9-7z").Gap("M12 11l3 18M20 12.5l3 16", 2.2f),
        ["Icons_ConcretePump"] = p => p.Truck().Fill(Box(5, 21, 22, 6.5f, 1)).Line("M10 23V7.5l24 1.5 9.5-4", 3.5f)
            .Hole(Round(10, 24.5f, 1)),
        ["Icons_BulkTransport"] = p => p.Truck().Fill("M3 18.5h25v9h-20z").Fill("M7 16c2-5 5-7 9-7s7 3 9 7z"),
        ["Icons_AsphaltTransport"] = p => p.Truck().Fill("M3 19.5h25v8h-20z")
            .Line("M9 16c-3-3 3-5 0-9M16 16c-3-3 3-5 0-9M23 16c-3-3 3-5 0-9", 2.8f),
        ["Icons_CargoTransport"] = p => p.Truck().Fill(Box(5, 11, 10, 16, 1)).Fill(Box(17.5f, 17, 9.5f, 10, 1)).Gap("M5 19h10", 2.2f),
        ["Icons_Vehicle_Transport"] = p => p.Truck().Fill(Box(4, 22, 23, 5.5f, 2.7f)).Fill("M7 19.5v-6h5v-5h7l2.5 5 4 0v6z")
            .Hole("M14 10.5h3.8l1.5 3h-5.3z"),
        ["Icons_Coupling"] = p => p.Line("M4 24h10", 6).Line("M27 14H19a5 5 0 0 0-5 5v10a5 5 0 0 0 5 5h8", 4.5f).Line("M44 24h-7", 6)
            .Over(Box(22, 19, 17, 10, 5)).Hole(Round(27.5f, 24, 2)),
        ["Icons_Crane"] = p => p.Fill("M9 45v-4h3.5v-24h5v24h3.5v4z").Gap("M11 37l8-7M11 30l8-7M11 23l8-7", 1.6f)
            .Fill("M3 10.5h42v5h-42z").Line("M15 4v8M15 5l22 7", 3).Fill(Box(3, 15, 7, 8, 1)).Line("M36 15v13", 3)
            .Fill("M30.5 28h11v9h-11z"),
        ["Icons_Drive"] = p => p.Fill(Round(24, 24, 20)).Hole(Round(24, 24, 14.5f)).Line("M8 22c10-4 22-4 32 0M24 26v15", 5)
            .Fill(Round(24, 25, 5.5f)),
        ["Icons_Vehicle"] = p => p.Fill(Box(3, 23, 9, 21, 2.5f)).Fill(Box(36, 23, 9, 21, 2.5f))
            .Fill("M14.5 37V21l2.5-1V6l2-2h10l2 2v14l2.5 1v16z").Hole(Box(20, 7.5f, 8, 9.5f, .8f)).Gap("M18.5 25h11M18.5 29.5h11", 2.2f)
            .Hole(Round(18.5f, 34, 1.3f)).Hole(Round(29.5f, 34, 1.3f)).Fill(Box(11, 31, 4, 4, 0)).Fill(Box(33, 31, 4, 4, 0)),
        ["Icons_VehicleHallStore"] = p => p.Line("M6 44V19L24 6l18 13v25", 5).Line("M24 20v14", 5).Arrow(24, 42, 180, 12),
        ["Icons_VehicleHallRetrieve"] = p => p.Line("M6 44V19L24 6l18 13v25", 5).Line("M24 44V30", 5).Arrow(24, 21, 0, 12),
        ["Icons_NewMachine"] = p => p.Fill("M4 34v-9l3-3h4v-9h9l5 9h6v12z").Hole("M14 16h4.5l3.5 6h-8z").Wheels(36, 6, 11, 26)
            .Over("M34 5h5v6h6v5h-6v6h-5v-6h-6v-5h6z"),
        ["Icons_SwitchMachine"] = p => p.Fill("M14 32v-7h4v-7h9l4 7h4v7z").Hole("M20.5 20.5h4.5l2.4 4.5h-6.9z")
            .Line("M7 19a18.5 18.5 0 0 1 31-6M41 29a18.5 18.5 0 0 1-31 6", 4).Arrow(43.5f, 18.5f, 135, 12).Arrow(4.5f, 29.5f, 315, 12),
        ["Icons_SwitchState"] = p => p.Fill(Box(3, 13, 42, 22, 11)).Hole(Round(32, 24, 7)),
        ["Icons_ResetMachine"] = p => p.Line("M38.5 16a17 17 0 1 0 2 14", 5).Arrow(43.5f, 21.5f, 135, 14),
        ["Icons_MachineMaintainance"] = p =>
            p.Fill("M31 3.5a10 10 0 0 0-3 12L8 35.5a4 4 0 0 0 5.5 5.5L33.5 21a10 10 0 0 0 11-13l-6 6-5-1-1-5z")
                .Line("M6 8l11 11M28 29l10 10", 5).Fill(Box(31, 32, 0.1f, 0.1f, 0)),
        ["Icons_Repair"] = p => p.Fill("M3 16V7.5l5-3.5h21v6h5v6h-5v2H11l-3-2z").Fill("M16 21h8l1 23h-10z"),
        ["Icons_Stabilizer"] = p => p.Fill(Box(10, 12, 28, 9, 1)).Line("M11 16H4v20M37 16h7v20", 4).Fill(Box(1, 36, 9, 5, 1))
            .Fill(Box(38, 36, 9, 5, 1)).Arrow(24, 40, 180, 10).Line("M24 23v9", 4),
        ["Icons_Fixate"] = p => p.Fill(Round(24, 9, 6)).Hole(Round(24, 9, 2.3f)).Line("M24 14v27M14 20h20", 4.5f)
            .Line("M7 28c1 9 8 14 17 14s16-5 17-14", 4.5f).Arrow(5, 24, 345, 9).Arrow(43, 24, 15, 9),
        ["Icons_HeadLights"] = p => p.Fill("M21 8h6c10 0 16 7 16 16s-6 16-16 16h-6c3-10 3-22 0-32z")
            .Line("M4 12l12 2M3 20h12.5M3 28h12.5M4 36l12-2", 3.2f),
        ["Icons_RotatingLights"] = p => p.Fill("M14 34V23a10 10 0 0 1 20 0v11z").Gap("M20 30v-6a4 4 0 0 1 4-4", 2.5f)
            .Fill(Box(9, 37, 30, 7)).Line("M24 3v6M7 9l4 4M41 9l-4 4M2 22h6M46 22h-6", 3.2f),
        ["Icons_Power"] = p => p.Line("M15 11a17 17 0 1 0 18 0", 5).Line("M24 3v20", 5),
        ["Icons_FillMachine"] = p => p.Fill("M4 25h40l-5 19h-30z").Line("M24 3v9", 5).Arrow(24, 21.5f, 180, 12),
        ["Icons_EmptyBulk"] = p => p.Fill("M3 15L31 4l7 15-27 12z").Fill("M20 44c3-7 8-10 13-10s10 3 13 10z").Fill(Round(36, 26, 2.6f))
            .Fill(Round(29, 30, 2.2f)),
        ["Icons_LoadCargo"] = p => p.Fill(Box(4, 24, 26, 20)).Gap("M17 24v8", 5).Line("M17 20v-7a5 5 0 0 1 5-5h14", 4)
            .Arrow(45, 8, 90, 12),
        ["Icons_StoreCargo"] = p => p.Fill("M4 15L24 4l20 11v29h-40z").Hole(Box(10, 20, 28, 24, 0)).Fill(Box(13, 33, 10, 11, .5f))
            .Fill(Box(25.5f, 33, 10, 11, .5f)).Fill(Box(19, 22.5f, 10, 8.5f, .5f)),
        ["Icons_ConnectCargo"] = p => p.Line("M24 3L10 21M24 3l14 18", 3.5f).Fill(Box(5, 21, 38, 22)).Gap("M24 21v22M5 32h38", 2.5f),
        ["Icons_Destroy"] = p => p.Fill("M9 15h30l-3 29h-24z").Gap("M19 20l1 19M29 20l-1 19", 3).Fill(Box(5, 8, 38, 4.5f, 1))
            .Fill(Box(18, 3.5f, 12, 6, 1.5f)),
    };
}
