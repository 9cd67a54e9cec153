/*
 * Holds the recipes for places such as a bank, quarry or workshop, and for money, trade and
 * contracts. The table is searched second, after machines and before general and inputs. Drawings
 * already lists it, so a new entry can be found by Find and Exists without being registered
 * anywhere else. Keys are compared letter by letter, case included, so spellings such as
 * Icons_Kredit and Icons_Gasstation have to stay as callers write them. For a name that no table
 * or other icon source knows, Find returns null and logs a warning.
 */
namespace Kr.UI;

using static IconPen;

public static partial class Icons
{
    /// <summary>
    /// Some outlines come from cutting finished parts, so the cuts must follow the fills they trim.
    /// In Icons_BuildingMerchant the top bricks span x 4 to 22.5 and 25.5 to 44; the two last holes
    /// cut them at 13 and 35, leaving two pieces 9.5 wide. Those holes end at y 17.2, so the next
    /// row, from 18.5, stays whole. Icons_Homebase does the reverse: it cuts the gate from y 25 to
    /// 44 and then fills three bars into it, which leaves slits 2.5 high, the first from 25 to
    /// 27.5. Icons_Money needs its second coin last, as it overlaps the first.
    /// </summary>
    private static readonly Dictionary<string, Action<IconPen>> places = new()
    {
        ["Icons_Bank"] = p => p.Fill("M4 18v-3.5L24 4l20 10.5V18z").Hole(Round(24, 12.5f, 2.5f)).Fill(Box(8, 21, 6, 14, 1))
            .Fill(Box(21, 21, 6, 14, 1)).Fill(Box(34, 21, 6, 14, 1)).Fill(Box(4, 38, 40, 6, 1)),
        ["Icons_BuildingMerchant"] = p => p.Fill(Box(4, 32, 18.5f, 11)).Fill(Box(25.5f, 32, 18.5f, 11))
            .Fill(Box(14.5f, 18.5f, 18.5f, 11)).Fill(Box(25.5f, 5, 18.5f, 11)).Fill(Box(4, 5, 18.5f, 11)).Hole(Box(0, 0, 13, 17.2f, 0))
            .Hole(Box(35, 0, 13, 17.2f, 0)),
        ["Icons_ConstructionSite"] = p => p.Fill("M20 5h8l11.5 32h-31z").Gap("M0 16h48M0 27h48", 3.5f).Fill(Box(4, 39, 40, 5)),
        ["Icons_GravelPit"] = p => p.Line("M5 31L30 10", 6).Fill(Round(6, 31, 4)).Fill(Round(31, 9, 4)).Line("M13 26v17M5 43h12", 3.5f)
            .Fill("M21 44c3-11 8-17 14-17s8 7 10 17z").Fill(Round(37, 19, 2.6f)),
        ["Icons_Homebase"] = p => p.Fill("M3 21L24 5l21 16v5h-4v18h-34v-18h-4z").Hole(Box(13, 25, 22, 19, 0))
            .Fill(Box(13, 27.5f, 22, 3.5f, 0)).Fill(Box(13, 33.5f, 22, 3.5f, 0)).Fill(Box(13, 39.5f, 22, 4.5f, 0)),
        ["Icons_SteelFactory"] = p => p.Fill("M4 6h40v8h-15v20h15v8h-40v-8h15v-20h-15z")
            .Gap("M19 11.5h-15M44 11.5h-15M19 36.5h-15M44 36.5h-15", 0.01f),
        ["Icons_TutorialCourse"] = p => p.Fill("M24 6L46 17 24 28 2 17z").Fill("M10 24l14 7 14-7v10c-4 5-9 7-14 7s-10-2-14-7z")
            .Line("M43 18v15", 3.2f).Fill(Round(43, 35, 3)),
        ["Icons_VehicleDealer"] = p => p.Fill("M4 8l3-3h15L44 27 27 44 4 21z").Hole(Round(12, 13, 3)).Hole("M17 27v-6h4l4.5-4h5l4 5v5z"),
        ["Icons_Gasstation"] = p => p.Fill(Box(7, 5, 22, 36, 2)).Hole(Box(12, 10, 12, 9, 1)).Fill(Box(4, 40, 28, 4, 1))
            .Line("M28 25h4a4 4 0 0 1 4 4v5a3.5 3.5 0 0 0 7 0V18l-7-8", 3.5f),
        ["Icons_Workshop"] = p =>
            p.Fill("M43.5 11.5a11 11 0 0 1-14.2 13.8L14 40.6a5 5 0 0 1-7-7L22.3 18.3A11 11 0 0 1 36.3 4.3L30 10.6l1.5 5.5 5.5 1.5z")
                .Hole(Round(10.5f, 37.2f, 2)),
        ["Icons_Money"] = p => p.Fill(Round(17, 20, 13.5f)).Hole(Round(17, 20, 9)).Line("M20.5 16.5a5 5 0 1 0 0 7M17 12.5v15", 2.6f)
            .Over(Round(32, 32, 12.5f)).Hole(Round(32, 32, 8)).Line("M35 29a4.5 4.5 0 1 0 0 6M32 25.5v13", 2.6f),
        ["Icons_Kredit"] = p => p.Fill(Box(3, 10, 42, 28, 3)).Hole(Box(3, 16, 42, 5.5f, 0)).Hole(Box(8, 29, 12, 3.5f, 1)),
        ["Icons_Price"] = p => p.Fill("M4 8l4-4h14L44 26 26 44 4 22z").Hole(Round(13, 13, 3.5f)),
        ["Icons_Rent"] = p => p.Fill(Box(5, 8, 38, 36, 3)).Hole(Box(10, 19, 28, 20, 1)).Over(Box(12, 4, 5, 9, 1))
            .Over(Box(31, 4, 5, 9, 1)).Fill(Box(13, 22, 5, 5, .5f)).Fill(Box(21.5f, 22, 5, 5, .5f)).Fill(Box(30, 22, 5, 5, .5f))
            .Fill(Box(13, 31, 5, 5, .5f)),
        ["Icons_PurchaseMachine"] = p => p.Line("M3 7h6l6 23h21", 4).Fill("M13 11h32l-4.5 15h-24z").Fill(Round(19, 39, 4))
            .Fill(Round(35, 39, 4)),
        ["Icons_UpkeepCost"] = p => p.Fill(Round(24, 24, 19.5f)).Hole(Round(24, 24, 15)).Line("M30 18a8.5 8.5 0 1 0 0 12M24 11v26", 4),
        ["Icons_Contract"] = p => p.Fill("M9 4h20l10 10v30h-30z").Hole("M28 4.5l10.5 10.5h-10.5z").Gap("M14.5 20h19M14.5 27h19", 2.8f)
            .Gap("M14.5 37c3-6 4 4 7 0s4-1 6 0", 2.4f),
        ["Icons_Job"] = p => p.Fill("M6 33c0-12 6-20 14-22v11h2v-13h4v13h2v-11c8 2 14 10 14 22z").Fill(Box(2.5f, 35.5f, 43, 5.5f, 2.5f)),
        ["Icons_Manufacturer"] = p => p.Fill("M4 44V23l12-8v8l12-8v8l8-5 1-14h5l2 14v26z").Hole(Box(10, 30, 6, 6, .5f))
            .Hole(Box(21, 30, 6, 6, .5f)).Hole(Box(32, 30, 6, 6, .5f)),
        ["Icons_Credits"] = p => p.Fill(Round(16, 15, 7.5f)).Fill("M3 42c0-11 5-16.5 13-16.5s13 5.5 13 16.5z").Fill(Round(35, 19, 6))
            .Fill("M32 42c0-6-1-10-3.5-13.5a10 10 0 0 1 6.5-1.5c7 0 10.5 5 10.5 15z"),
    };
}
