/*
 * Turns experience into levels, and what exceeds MaxXP into paragon levels. Assigning Experience
 * clamps the value, calls OnLevelUp for each threshold reached and hands any excess to
 * AddParagonExperience, which spends it against a threshold that grows with ParagonLevel. Both
 * ways end in ShowProgress, which chooses between the two kinds of progress on the HUD. Level also
 * has a plain setter, used in loading, that brings none of the rewards and events of OnLevelUp.
 */
using Kr.Core;
using Kr.Mission;
using Kr.UI;
namespace Kr.Persistence;

public sealed partial class KrProfile
{
    public sealed partial class PlayerData
    {
        private const float ParagonGrowth = 1.05f;
        private const int ParagonBasis = 1000;

        private int experience;
        private float paragonProgress;

        /// <summary>
        /// Experience up to the end of the last level. Setting it raises the level; what lies beyond the last level counts for paragon
        /// levels.
        /// </summary>
        public int Experience
        {
            // A level above 1 implies the experience at which it starts, so reading lifts a
            // smaller stored value and keeps the result: level 3 with 0 stored gives TotalOf(2).
            get => Level > 1 ? experience = Math.Max(experience, CurrentLevelStartExperience) : experience;
            set
            {
                experience = Math.Clamp(value, 0, MaxXP);
                int levelBefore = Level;
                while (Level < Balancing.MaxPlayerLevel && experience >= TotalOf(Level)) OnLevelUp();
                // Runs once per assignment, however many levels the loop has brought.
                if (Level != levelBefore) KrMissionGenerator.GenerateMissions();
                if (value > MaxXP)
                {
                    // The stored experience stays at MaxXP, so adding 300 to Experience there
                    // passes exactly 300 on. AddParagonExperience refreshes the HUD itself, hence
                    // the return.
                    AddParagonExperience((ulong)(value - MaxXP));
                    return;
                }
                ShowProgress();
                Log.Info("Updated PlayerProgress");
            }
        }

        public int Level { get; set; }

        /// <summary>Levels gained after the last one.</summary>
        public int ParagonLevel { get; set; }

        public ulong ParagonXP { get; set; }

        /// <summary>From 0 to 1.</summary>
        public float ParagonProgress { get => paragonProgress; set => paragonProgress = Math.Clamp(value, 0, 1); }

        public int CurrentLevelStartExperience => Level > 0 ? TotalOf(Level - 1) : 0;

        public int NextLevelExperience => Level < Balancing.MaxPlayerLevel ? TotalOf(Level) : experience;

        private static KrBalancingManager Balancing => KrBalancingManager.Instance;

        private static int MaxXP => Balancing.MaxXP;

        /// <summary>Single precision decides the thresholds: 1000, 1050, 1102, 1157, ...</summary>
        private ulong NextParagonExperience => Math.Max(1, (ulong)(ParagonBasis * MathF.Pow(ParagonGrowth, ParagonLevel)));

        public float GetLevelProgess() =>
            Level >= Balancing.MaxPlayerLevel ? 1
            : Math.Clamp((float)(experience - CurrentLevelStartExperience) / (NextLevelExperience - CurrentLevelStartExperience), 0, 1);

        public void OnLevelUp()
        {
            // Raised first, because the analytics, the window, the saved game and the event below
            // all take the new level.
            Level++;
            availableSkillPoints++;
            KrAnalytics.LogLevelUp(Level, 1, PlayerStats.overallTime);
            KrAchievementManager.IncreaseAchievement(KrAchievements.LevelUp, 1);
            if (KrAdministration.GameStarted) KrUIWindowController.ShowLevelUpWindow(Level, false);
            KrAdministration.SaveCompany();
            KrEvents.LevelUp.Fire(this, new KrPlayerLevelUpArgs(Level));
        }

        public void OnParagonLevelUp()
        {
            ParagonLevel++;
            KrAnalytics.LogParagonLevelUp(ParagonLevel, PlayerStats.overallTime);
            if (KrAdministration.GameStarted) KrUIWindowController.ShowLevelUpWindow(ParagonLevel, true);
        }

        /// <summary>Brings the HUD up to date, if there is one.</summary>
        internal void ShowProgress()
        {
            KrUIHUDController? hud = KrUIHUDController.Instance;
            if (!hud) return;
            bool isBeyondLastLevel = ParagonLevel > 0 || Level == Balancing.MaxPlayerLevel && ParagonProgress > 0;
            if (isBeyondLastLevel) hud.UpdateParagonProgress(ParagonProgress);
            else hud.UpdateProfileProgress(GetLevelProgess(), Level);
        }

        private void AddParagonExperience(ulong amount)
        {
            ParagonXP += amount;
            while (ParagonXP >= NextParagonExperience)
            {
                // The cost is taken before the level rises, since the rise changes
                // NextParagonExperience. With 2100 at paragon level 0, first 1000 and then 1050
                // are taken; 50 remain at level 2, a progress of 50 / 1102.
                ParagonXP -= NextParagonExperience;
                OnParagonLevelUp();
            }
            ParagonProgress = (float)ParagonXP / NextParagonExperience;
            ShowProgress();
            Log.Info("Updated ParagonProgress");
        }

        /// <summary>The experience that ends a level.</summary>
        private static int TotalOf(int level)
        {
            int[] table = Balancing.ExperienceTable;
            // A level outside the table gets its first or last entry.
            return table[Math.Clamp(level, 0, table.Length - 1)];
        }
    }
}
