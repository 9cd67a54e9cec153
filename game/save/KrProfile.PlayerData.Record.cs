/*
 * Saves and loads PlayerData and makes loaded data take effect. Money, Progress, SkillsAndLoan and
 * Paragon each serve both directions, as KrRecordFields is made from either a writer or a reader;
 * the order of their calls is therefore the file format. Read runs these parts under Guard, with
 * checks and fallbacks, and then reads the statistics and settings. The loan's times and the
 * settings stay in this object until Activate hands them to the bank and to KrGameSettings.
 */
using Kr.FileSystem;

namespace Kr.Persistence;

public sealed partial class KrProfile
{
    public sealed partial class PlayerData
    {
        /// <summary>Times of the running loan as they were read; the bank learns them when the profile becomes active.</summary>
        private float loanTimeStamp, loanActiveTime;

        public void Write(BinaryWriter writer)
        {
            // Must come before the fields are written: it fetches the running times that Progress
            // and SkillsAndLoan save. Without it the times of the last load would be saved again.
            NoteTimes();
            var fields = new KrRecordFields(writer);
            Money(fields);
            Progress(fields);
            SkillsAndLoan(fields);
            Paragon(fields);
            PlayerStats.Write(writer);
            settings = KrGameSettings.DataInstance;
            settings.WriteToBinary(writer);
        }

        /// <summary>Reads no further than to the level, which stands near the beginning.</summary>
        internal static PlayerData ReadLevel(BinaryReader reader)
        {
            var data = new PlayerData();
            // Version 0 will do, because Money has no field that depends on the version.
            Guard("The level is not known.", () => data.ReadMoney(new(reader, 0)));
            return data;
        }

        /// <summary>Damage in one part costs that part only, unless it reaches the statistics or the settings.</summary>
        public static PlayerData Read(BinaryReader reader, float profileVersion)
        {
            var data = new PlayerData();
            var fields = new KrRecordFields(reader, profileVersion);
            if (!Guard("Money, Experience and Level had to be reset!", () => data.ReadMoney(fields)))
            {
                // The read may have filled some of the three before it failed, or filled them with
                // values that ReadMoney refuses, so all are set.
                data.money = 50000;
                data.experience = 0;
                data.Level = 1;
            }
            Guard("Some unimportant stuff had to be reseted!", () => data.ReadProgress(fields));
            Guard("Skills and Loans had to be reset!", () => data.ReadSkillsAndLoan(fields));
            // Older saves skip both the read and the reset, and keep the zeros of a new object.
            if (profileVersion > 2.2f && !Guard("Paragon Levels couldn't be loaded!", () => data.ReadParagon(fields)))
            {
                data.ParagonLevel = 0;
                data.ParagonXP = 0;
                data.ParagonProgress = 0;
            }
            // Neither this nor the settings run under Guard here, so an exception that leaves them
            // ends the whole Read.
            data.PlayerStats = PlayerStats.Read(reader, profileVersion);
            data.settings = KrGameSettings.GameSettingsData.ReadBinary(reader, profileVersion);
            return data;
        }

        /// <summary>
        /// Tells the rest of the game what this data holds for it: the loan, the player's options and the HUD's progress.
        /// </summary>
        internal void Activate()
        {
            // Comes before the loan gets its times, which it would otherwise wipe out.
            KrFinanceBank.Instance.ResetTimes();
            if (ActiveLoan is { } loan)
            {
                // Set on the package itself: assigning ActiveLoan would stamp it with the present
                // time of the month instead of the saved one.
                loan.EcoTimeStamp = loanTimeStamp;
                loan.ActiveTime = loanActiveTime;
            }
            if (settings is not null) KrGameSettings.DataInstance = settings;
            ShowProgress();
        }

        /// <summary>
        /// Loans are compared only by whether one runs, and the times of the month not at all.
        /// </summary>
        public bool Equals(PlayerData? other) =>
            other is not null && money == other.money && experience == other.experience && Level == other.Level
            && BankruptCounter == other.BankruptCounter && Approximately(dayTime, other.dayTime)
            && activeAtomsphereSequenceId == other.activeAtomsphereSequenceId
            && Approximately(atmosphereSequenceTime, other.atmosphereSequenceTime)
            && Approximately(nextAtmosphereEvent, other.nextAtmosphereEvent)
            && unlockedBuildingTypes.SequenceEqual(other.unlockedBuildingTypes)
            && unlockedEvoStage == other.unlockedEvoStage && unlockedEvoStageBarriers == other.unlockedEvoStageBarriers
            && workshopBuilt.DictEquals(other.workshopBuilt) && gasstationBuilt.DictEquals(other.gasstationBuilt)
            && ownedBuildings == other.ownedBuildings && Highscore == other.Highscore && LearnedSkills.DictEquals(other.LearnedSkills)
            && availableSkillPoints == other.availableSkillPoints && usedSkillPoints == other.usedSkillPoints
            && HasActiveLoan() == other.HasActiveLoan()
            && ParagonLevel == other.ParagonLevel && Approximately(ParagonProgress, other.ParagonProgress) && ParagonXP == other.ParagonXP
            && PlayerStats.Equals(other.PlayerStats) && Equals(settings, other.settings);

        /// <summary>While the company is played, the economy and the bank count them.</summary>
        private void NoteTimes()
        {
            ecoCycleTime = Economy.CurrentCycleTime;
            ecoCycleCount = Economy.CurrentCycleCount;
            ecoCycleDuration = Economy.CycleLength;
            newEcoCycleDuration = Economy.NewCycleLength;
            // Without a loan the two fields keep old values, which does no harm to the record:
            // SkillsAndLoan then leaves them out.
            if (ActiveLoan is not { } loan) return;
            loanTimeStamp = loan.EcoTimeStamp;
            loanActiveTime = loan.ActiveTime;
        }

        private void ReadMoney(KrRecordFields fields)
        {
            Money(fields);
            // Checked here and not in Money, which also writes. The exception makes Read fall back
            // to its starting values.
            if (money < 0 || Level < 0) throw new SerializerException("Money and level can't be below 0.");
        }

        private void Money(KrRecordFields fields)
        {
            fields.Of(ref money);
            fields.Of(ref experience);
            // A property can't be passed by ref, so its value goes in and the result is assigned
            // back, in both directions.
            Level = fields.Of(Level);
        }

        private void ReadProgress(KrRecordFields fields)
        {
            Progress(fields);
            // The flags have just been replaced, so the extensions have to be marked from them.
            UpdateGasstationsBuilt();
            UpdateWorkshopsBuilt();
        }

        private void Progress(KrRecordFields fields)
        {
            BankruptCounter = fields.Of(BankruptCounter);
            fields.Of(ref dayTime);
            fields.Of(ref activeAtomsphereSequenceId);
            fields.Of(ref atmosphereSequenceTime);
            fields.Of(ref nextAtmosphereEvent);
            fields.Of(unlockedBuildingTypes);
            fields.Of(ref ecoCycleTime);
            fields.Of(ref ecoCycleCount);
            // Absent from older saves; the field then keeps its initial value, here 3600.
            fields.After(1.1f).Of(ref ecoCycleDuration);
            fields.After(1.1f).Of(ref newEcoCycleDuration);
            fields.Of(ref unlockedEvoStage);
            fields.After(0.1f).Of(ref unlockedEvoStageBarriers);
            // Only the flags are saved, with neither a count nor the stage's name: three for
            // workshops, then three for gas stations. A fourth stage would shift everything behind
            // them in existing saves.
            foreach (KrEVOStage stage in stages) workshopBuilt[stage] = fields.Of(workshopBuilt[stage]);
            foreach (KrEVOStage stage in stages) gasstationBuilt[stage] = fields.Of(gasstationBuilt[stage]);
            fields.Of(ref ownedBuildings);
            Employees = fields.Of(Employees);
            Highscore = fields.After(1.2f).Of(Highscore);
        }

        private void ReadSkillsAndLoan(KrRecordFields fields)
        {
            SkillsAndLoan(fields);
            // True for an ID whose package the bank doesn't return. The ID is then cleared
            // directly, as the setter of ActiveLoan would also reset the bank's times.
            if (!HasActiveLoan() || ActiveLoan is not null) return;
            Log.Warning($"The bank has no loan \"{currentLoanID}\": it is taken off the company.");
            currentLoanID = "";
        }

        private void SkillsAndLoan(KrRecordFields fields)
        {
            // A copy in list form, which can be both written and filled. Copying it back changes
            // nothing after writing; after reading, a branch that the record lacks keeps its
            // level.
            List<(SkillBranchID Branch, int Level)> skills = [.. LearnedSkills.Select(static skill => (skill.Key, skill.Value))];
            fields.Of(skills, static (fields, ref skill) =>
            {
                fields.Of(ref skill.Branch);
                fields.Of(ref skill.Level);
            });
            foreach ((SkillBranchID branch, int level) in skills) LearnedSkills[branch] = level;
            fields.Of(ref availableSkillPoints);
            fields.Of(ref usedSkillPoints);
            // In reading, the argument counts for nothing and the result is the saved flag. If it
            // is false, the record holds none of the three loan fields, so they mustn't be read.
            bool hasLoan = fields.Of(ActiveLoan is not null);
            if (!hasLoan) return;
            fields.Of(ref currentLoanID);
            fields.Of(ref loanTimeStamp);
            fields.Of(ref loanActiveTime);
        }

        private void ReadParagon(KrRecordFields fields)
        {
            Paragon(fields);
            // Sends Read to its reset of all three paragon values.
            if (ParagonLevel < 0) throw new SerializerException("The paragon level can't be below 0.");
        }

        private void Paragon(KrRecordFields fields)
        {
            ParagonLevel = fields.Of(ParagonLevel);
            // In reading, the setter limits the saved value to 0 to 1.
            ParagonProgress = fields.Of(ParagonProgress);
            ParagonXP = fields.Of(ParagonXP);
        }
    }
}
