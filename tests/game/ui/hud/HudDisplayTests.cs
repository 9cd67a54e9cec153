using System.Numerics;
using Kr;
using Kr.Core;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.Scene.Terrain;
using Kr.UI;
using ItemData = Kr.UI.KrUIQuickSelection.ItemData;

namespace Game.Tests;

/// <summary>What the HUD shows of money, bars and lists.</summary>
public sealed class HudDisplayTests : UiFixture
{
    private sealed class Bucket : IKrFillState
    {
        public float FillState { get; set; } = 0.5f;
        public float MaxFillAmount => 2;
        public double CurrentFillAmount { get; set; }
        public float VertexVolume => 1;
        public GroundType ContainedMaterial { get; set; }
        public bool ShowInHUD => true;
        public SceneObject SceneObject { get; } = new("Bucket");
    }

    private static KrUIHUDController Hud => KrUIHUDController.Instance!;

    private readonly string folderBefore = Folders.Persistent;

    public HudDisplayTests()
    {
        Folders.Persistent = Directory.CreateTempSubdirectory("hud").FullName;
        KrTextManager.currentLanguage = null;
        new SceneObject("Levels").Add<KrBalancingManager>();
        Frames(5);
        KrProfileManager.Init();
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        KrProfileManager.ActiveProfile.Data.money = 10_000;
        Hud.EnableController(true);
    }

    public override void Dispose()
    {
        base.Dispose();
        KrProfileManager.SetActiveSlot(KrProfileSlot.Undefined);
        PlayersFolder.Delete(Folders.Persistent);
        Folders.Persistent = folderBefore;
    }

    private static void Earn(int amount)
    {
        KrProfileManager.ActiveProfile.Data.money += amount;
        KrUIManager.UpdatePlayerMoney(amount);
    }

    [Fact]
    public void Changes_of_money_are_shown_together_and_then_counted()
    {
        KrUIPlayerInfo money = Hud.Object.GetInChildren<KrUIPlayerInfo>()!;
        Earn(-500);
        Pass(1);
        Earn(-200);
        Assert.Contains("700", money.labelMoney.Content, StringComparison.Ordinal);
        Assert.EndsWith(" 10.000", money.labelMoney.Content, StringComparison.Ordinal);
        Pass(1.5f);
        Assert.EndsWith(" 10.000", money.labelMoney.Content, StringComparison.Ordinal);
        Pass(2.5f);
        Assert.Equal("9.300", money.labelMoney.Content);
    }

    [Fact]
    public void The_next_display_goes_on_counting()
    {
        KrUIPlayerInfo money = Hud.Object.GetInChildren<KrUIPlayerInfo>()!;
        Earn(700);
        Hud.EnableController(false);
        Hud.EnableController(true);
        Assert.EndsWith(" 10.000", money.labelMoney.Content, StringComparison.Ordinal);
        Pass(4);
        Assert.Equal("10.700", money.labelMoney.Content);
    }

    [Fact]
    public void Who_turns_page_after_page_sees_the_true_sum_all_the_same()
    {
        KrUIPlayerInfo money = Hud.Object.GetInChildren<KrUIPlayerInfo>()!;
        Earn(-5_000);
        for (int page = 0; page < 8; page++)
        {
            Pass(0.5f);
            Hud.EnableController(false);
            Hud.EnableController(true);
        }
        Assert.Equal("5.000", money.labelMoney.Content);
    }

    [Fact]
    public void A_bar_over_the_world_stays_while_it_is_told_again()
    {
        var bucket = new Bucket();
        int Bars() => Hud.stateController.Object.GetAllInChildren<KrUIStateControllerItem>().Count;
        for (int i = 0; i < 3; i++)
        {
            Hud.RegisterFillState(bucket, bucket.SceneObject.Transform);
            Pass(1);
            Assert.Equal(1, Bars());
        }
        Pass(1);
        Assert.Equal(0, Bars());
    }

    [Fact]
    public void A_bar_over_the_world_stays_below_an_instruction()
    {
        new SceneObject("Cameras").Add<KrCameraManager>();
        Frames(10);
        KrUIWindowController.ShowOverlayWindow("Fill the truck");
        Pass(0.6f);
        Rect banner = KrUIWindowController.Instance.overlayWindow.GetInChildren<NoticePlate>()!.UiRect.OnScreen;
        var bucket = new Bucket();
        for (float height = 0; height < 12; height += 0.5f)
        {
            bucket.SceneObject.Transform.Position = KrCameraManager.CurrentCamera!.Transform.ToWorldPoint(new(0, height, 20));
            Hud.RegisterFillState(bucket, bucket.SceneObject.Transform);
            Frames(2);
            Rect bar = Hud.stateController.Object.GetInChildren<KrUIStateControllerItem>()!.rTrans.OnScreen;
            Assert.True(bar.YMax <= banner.Y, $"{bar} reaches into {banner}");
        }
    }

    /// <summary>The list is long: below it, the bar would be far from what it tells about.</summary>
    [Fact]
    public void A_bar_over_the_world_stays_at_its_thing_behind_the_list_of_keys()
    {
        new SceneObject("Cameras").Add<KrCameraManager>();
        KrUIHUDController.HelpActive = true;
        Frames(10);
        Assert.True(Hud.IsSeen(Hud.help.UiRect));
        Rect keys = Hud.help.UiRect.OnScreen;
        var bucket = new Bucket();
        bucket.SceneObject.Transform.Position = KrCameraManager.CurrentCamera!.ViewRay(keys.Center / Display.Size).At(20);
        Hud.RegisterFillState(bucket, bucket.SceneObject.Transform);
        Frames(2);
        Rect bar = Hud.stateController.Object.GetInChildren<KrUIStateControllerItem>()!.rTrans.OnScreen;
        Assert.True(bar.Y > keys.Y, $"{bar} was pushed below {keys}");
    }

    /// <summary>Whoever asks looks for walls next, and that costs much.</summary>
    [Fact]
    public void The_list_of_keys_covers_what_lies_behind_it_while_it_is_shown()
    {
        KrUIHUDController.HelpActive = true;
        Pass(1);
        Rect keys = Hud.help.UiRect.OnScreen;
        Rect behind = keys with { X = keys.X - keys.Width / 2 }, beside = keys with { X = keys.X + keys.Width * 1.1f };
        Assert.Equal((true, false), (KrUIHUDController.Covers(behind), KrUIHUDController.Covers(beside)));
        KrUIHUDController.HelpActive = false;
        Pass(1);
        Assert.False(KrUIHUDController.Covers(behind));
    }

    [Fact]
    public void The_list_of_keys_stays_faint_for_a_moment_and_can_still_be_read()
    {
        KrUIHUDController.HelpActive = true;
        Frames(10);
        KrUIHUDController.SeeThrough(Hud.help.UiRect.OnScreen);
        Pass(0.8f);
        CanvasGroup list = Hud.help.Get<CanvasGroup>()!;
        Assert.InRange(list.Alpha, 0.6f, 0.8f);
        Assert.True(Hud.IsSeen(Hud.help.UiRect), "it still takes its place");
        Pass(2);
        Assert.Equal(1, list.Alpha);
    }

    /// <summary>A bucket hung behind the dashboard just when it had to be aimed over the truck.</summary>
    [Fact]
    public void Only_the_panel_before_the_tool_turns_faint()
    {
        Frames(10);
        UiRect[] panels = Hud.Panels; // the company's, the buttons, the dashboard
        for (int i = 0; i < 50; i++)
        {
            KrUIHUDController.SeeThrough(panels[2].OnScreen with { Height = 1 });
            Frames(1);
        }
        Assert.InRange(panels[2].Object.Get<CanvasGroup>()!.Alpha, 0.1f, 0.5f);
        Assert.Equal(1, panels[0].Object.Get<CanvasGroup>()!.Alpha);
    }

    [Fact]
    public void Bars_over_the_world_do_not_cover_each_other()
    {
        new SceneObject("Cameras").Add<KrCameraManager>();
        Frames(10);
        KrUIWindowController.ShowOverlayWindow("Fill the truck");
        Pass(0.6f);
        Bucket bed = new(), bucket = new();
        for (float right = -3; right < 3; right += 0.25f)
        {
            float up = right < 0 ? 0 : 12; // behind the instruction, which pushes both down
            bed.SceneObject.Transform.Position = KrCameraManager.CurrentCamera!.Transform.ToWorldPoint(new(0, up, 20));
            bucket.SceneObject.Transform.Position = KrCameraManager.CurrentCamera!.Transform.ToWorldPoint(new(right, up + right / 4, 20));
            Hud.RegisterFillState(bed, bed.SceneObject.Transform);
            Hud.RegisterFillState(bucket, bucket.SceneObject.Transform);
            Frames(3);
            Rect[] bars = [.. Hud.stateController.Object.GetAllInChildren<KrUIStateControllerItem>().Select(static i => i.rTrans.OnScreen)];
            Assert.Equal(2, bars.Length);
            Vector2 apart = Vector2.Abs(bars[0].Position - bars[1].Position);
            Assert.True(apart.X > bars[0].Width - 1 || apart.Y > bars[0].Height - 1, $"{bars[0]} lies over {bars[1]}");
        }
    }

    [Theory]
    [InlineData(5, 200, 0, 2, true)]
    [InlineData(5, 0, 0, 4, true)]
    [InlineData(5, 300, 0, 4, true)]
    [InlineData(2, 200, 12.5f, 1, true)]
    [InlineData(2, 200, 0, 2, false)]
    public void Functions_that_do_not_fit_give_way_to_a_sign(int count, int maxWidth, float height, int shown, bool hasMore)
    {
        KrUIMachineFunctions row = KrUIMachineFunctions.Build(new Kit(Hud.Object, default), new(0, 0, maxWidth, 64), places: 4);
        row.maxWidth = maxWidth;
        row.SetupSprites(
            [.. Enumerable.Repeat(new KrMachine.MachineData.FunctionCategory(KrMachineCategory.Hook, KrMachineCategoryRank.Rank3, height),
                count)], showWorkingHeight: true);
        Assert.Equal((shown, hasMore),
            (row.functionItems.Count(static item => item.Object.ActiveSelf), row.spriteMoreIndicator.Object.ActiveSelf));
    }

    [Fact]
    public void A_gear_is_shown_for_a_second()
    {
        Hud.speedDisplay.SetActive(true);
        Hud.speedDisplay.SetGear("R");
        Pass(0.6f);
        Hud.speedDisplay.SetGear("D");
        Pass(0.6f);
        Assert.Equal("D", Hud.speedDisplay.labelGear.Content);
        Pass(0.6f);
        Assert.Equal("", Hud.speedDisplay.labelGear.Content);
    }

    [Fact]
    public void A_list_keeps_the_order_and_runs_what_was_chosen()
    {
        KrMachine.MachineData[] fleet = [.. new[] { "A", "B", "C" }.Select(static name => new KrMachine.MachineData { modelName = name })];
        KrUIQuickSelection list = KrUIWindowController.Instance.quickSelection!;
        List<KrUIQuickSelectionItem> Open(int count)
        {
            List<ItemData> items = [.. fleet.Take(count).Select(machine => new ItemData(Tell(machine.modelName), machine))];
            list.OpenSelection(items, KrUIQuickSelection.QuickSelectionType.Camera);
            return list.Object.GetAllInChildren<KrUIQuickSelectionItem>();
        }
        Click(Open(2)[0].button); // the player has it already
        Assert.Empty(Told);
        Assert.False(list.IsOpen);
        List<KrUIQuickSelectionItem> rows = Open(3);
        Assert.Equal(["A", "B", "C"], rows.Select(static row => row.labelName.Content[^1..]));
        Assert.False(Hud.cGroup.Interactable);
        rows[1].SetEnabled(true);
        Click(rows[1].button);
        Assert.Equal(["B"], Told);
        Assert.False(list.IsOpen);
        Assert.True(Hud.cGroup.Interactable);
    }

    [Fact]
    public void A_list_of_machines_begins_with_the_one_for_the_job()
    {
        new SceneObject("Machines").Add<KrMachineManager>(); // the list also counts them
        KrUIQuickSelection list = KrUIWindowController.Instance.quickSelection!;
        ItemData own = new(Tell("own"), new KrMachine.MachineData(), isNeeded: true),
            other = new(Tell("other"), new KrMachine.MachineData { machineID = KrMachine.MachineID.Ostrin_E49_Excavator }),
            needed = new(Tell("needed"), new KrMachine.MachineData { machineID = KrMachine.MachineID.Ostrin_R44_Roller }, isNeeded: true);
        Assert.Equal(0, Begins(own, other));
        Assert.Equal(2, Begins(own, other, needed));

        int Begins(params List<ItemData> items)
        {
            list.OpenSelection(items, KrUIQuickSelection.QuickSelectionType.Machine);
            int row = list.Object.GetAllInChildren<KrUIQuickSelectionItem>()
                .FindIndex(static row => row.button.Object == EventSystem.Current!.Selected);
            list.CloseSelection();
            return row;
        }
    }

    [Fact]
    public void A_list_that_closes_behind_a_window_leaves_it_the_focus()
    {
        KrUIWindowController.OpenQuickSelection([new ItemData(Tell("A"), new KrMachine.MachineData())],
            KrUIQuickSelection.QuickSelectionType.Camera);
        KrUIWindowController.ShowConfirmWindow("", "Sell it?", actionAccept: null);
        KrUIWindowController.CloseQuickSelection();
        Assert.Same(KrUIWindowController.Instance.confirmWindow.sheet.buttonAccept.Object, EventSystem.Current!.Selected);
    }

    [Theory]
    [InlineData(3, "EVO2 EVO3 EVO1", "EVO3 EVO2 EVO1")]
    [InlineData(2, "EVO2 EVO1 EVO2", "EVO2 EVO1 EVO2")]
    public void Bumpers_turn_through_the_open_regions(int unlocked, string right, string left)
    {
        new SceneObject("Places").Add<KrLocationManager>();
        Frames(5);
        KrProfileManager.ActiveProfile.PlayerUnlockedEVOStage = (KrEVOStage)unlocked;
        KrUIQuickSelection list = KrUIWindowController.Instance.locationQuickSelection!;
        string Turn(Action<KrInputManager.ButtonState> bumper)
        {
            KrUIWindowController.OpenQuickSelection([.. Enumerable.Range(1, 3).Select(static stage => new ItemData(
                new KrLocation { type = KrLocationType.Homebase, evoStage = (KrEVOStage)stage, uid = $"{stage}" }))],
                KrUIQuickSelection.QuickSelectionType.Location);
            var seen = new List<string>();
            for (int i = 0; i < 3; i++)
            {
                bumper(KrInputManager.ButtonState.Up);
                seen.Add($"EVO{list.Object.GetAllInChildren<KrUIQuickSelectionItem>().Count switch { 1 => Shown(list), _ => 0 }}");
            }
            list.CloseSelection();
            return string.Join(' ', seen);
        }
        Assert.Equal((right, left), (Turn(list.OnBumperRight), Turn(list.OnBumperLeft)));
    }

    [Fact]
    public void The_places_of_the_region_where_the_player_is_come_first()
    {
        KrLocationManager places = new SceneObject("Places").Add<KrLocationManager>();
        Frames(5);
        places.evoBounds = [new() { stage = KrEVOStage.EVO3, bounds = [new(-9, 0, -9), new(-9, 0, 9), new(9, 0, 9), new(9, 0, -9)] }];
        KrProfileManager.ActiveProfile.PlayerUnlockedEVOStage = KrEVOStage.EVO1;
        KrUIQuickSelection list = KrUIWindowController.Instance.locationQuickSelection!;
        var home = new KrLocation { type = KrLocationType.Homebase, evoStage = KrEVOStage.EVO3 };
        KrUIWindowController.OpenQuickSelection([new ItemData(home)], KrUIQuickSelection.QuickSelectionType.Location);
        Assert.Equal(3, Shown(list));
        Assert.Single(list.Object.GetAllInChildren<KrUIQuickSelectionItem>());
    }

    private static int Shown(KrUIQuickSelection list) => 1 + list.Object.GetAllInChildren<KrUIToggle>().FindIndex(static tab => tab.IsOn);

    [Fact]
    public void The_gamepads_cross_opens_nothing_behind_a_faded_HUD()
    {
        Hud.FadeHUD(visible: false, instant: true);
        Hud.OnDpadXTrigger(-1);
        Assert.False(KrUIWindowController.IsQuickSelectionActive());
        Hud.FadeHUD(visible: true, instant: true);
        KrUIHUDController.HelpActive = false;
        Hud.OnButtonStickLeft(KrInputManager.ButtonState.Up);
        Assert.True(KrUIHUDController.HelpActive);
    }

    [Theory]
    [InlineData(false, "xbox_btn_A", "xbox_btn_B")]
    [InlineData(true, "xbox_btn_B", "xbox_btn_A")]
    public void The_legend_names_the_buttons_of_the_players_gamepad(bool isSwitched, string confirm, string back)
    {
        KrUILegend legend = KrUILegend.Create();
        legend.Init(isSwitched);
        EventSystem.Device = UsedDevice.Gamepad;
        legend.EnableLegend(useDarkSkin: false);
        string[] Entries() => [.. legend.Object.GetAllInChildren<KrUIText>().Select(static text => text.Content)];
        legend.ResetToDefaultEntries();
        Assert.Equal(4, Entries().Length);
        legend.ClearLegend();
        legend.AddEntry(KrMenuControllerButtons.A, KrMenuControllerButtons.B, KrUILegend.Seperator.SLASH,
            Kr.Localization.KrText.UILegend_Confirm);
        legend.AddEntry(KrMenuControllerButtons.X, "Plain words");
        legend.SetDarkSkin(true);
        Assert.Equal([$"<sprite= name=\"{confirm}\"/> / <sprite= name=\"{back}\"/> {Kr.Localization.KrText.UILegend_Confirm.Translate()}",
            "<sprite= name=\"xbox_btn_X\"/> Plain words"], Entries());
        EventSystem.Device = UsedDevice.Pointer;
        Assert.Empty(Entries());
        legend.Object.Destroy();
    }

    [Fact]
    public void A_player_who_hid_the_controls_finds_them_hidden_the_next_time()
    {
        KrUIHUDController.HelpActive = false;
        try
        {
            KrUIHUDController next = KrUIHUDController.Create();
            next.Init();
            Assert.False(KrUIHUDController.HelpActive);
        }
        finally { KrUIHUDController.HelpActive = true; }
    }
}
