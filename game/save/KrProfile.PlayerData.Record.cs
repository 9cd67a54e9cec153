using Kr.FileSystem;
using Kr.Mission;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Persistence;

public sealed partial class KrProfile
{
    public sealed partial class PlayerData
    {
        /// <summary>Times of the running loan as they were read; the bank learns them when the profile becomes active.</summary>
        private float loanTimeStamp, loanActiveTime;

        public void Write(BinaryWriter writer)
        {
            WriteInt32(writer, money);
            WriteInt32(writer, experience);
            WriteInt32(writer, Level);
            WriteInt32(writer, BankruptCounter);
            WriteSingle(writer, dayTime);
            WriteInt32(writer, activeAtomsphereSequenceId);
            WriteSingle(writer, atmosphereSequenceTime);
            WriteSingle(writer, nextAtmosphereEvent);
            WriteInt32(writer, unlockedBuildingTypes.Count);
            foreach (KrBuildingType type in unlockedBuildingTypes) WriteInt32(writer, (int)type);
            WriteSingle(writer, Economy.CurrentCycleTime);
            WriteUInt32(writer, Economy.CurrentCycleCount);
            WriteSingle(writer, Economy.CycleLength);
            WriteSingle(writer, Economy.NewCycleLength);
            WriteInt32(writer, (int)unlockedEvoStage);
            WriteInt32(writer, (int)unlockedEvoStageBarriers);
            foreach (KrEVOStage stage in stages) WriteBoolean(writer, workshopBuilt[stage]);
            foreach (KrEVOStage stage in stages) WriteBoolean(writer, gasstationBuilt[stage]);
            WriteInt32(writer, ownedBuildings);
            WriteInt32(writer, Employees);
            WriteInt32(writer, Highscore);
            WriteInt32(writer, LearnedSkills.Count);
            foreach ((SkillBranchID branch, int level) in LearnedSkills)
            {
                WriteInt32(writer, (int)branch);
                WriteInt32(writer, level);
            }
            WriteInt32(writer, availableSkillPoints);
            WriteInt32(writer, usedSkillPoints);
            WriteLoan(writer);
            WriteInt32(writer, ParagonLevel);
            WriteSingle(writer, ParagonProgress);
            WriteUInt64(writer, ParagonXP);
            PlayerStats.Write(writer);
            settings = KrGameSettings.DataInstance;
            settings.WriteToBinary(writer);
        }

        /// <summary>Reads no further than to the level, which stands near the beginning.</summary>
        internal static PlayerData ReadLevel(BinaryReader reader)
        {
            var data = new PlayerData();
            Guard("The level is not known.", () => data.ReadMoney(reader));
            return data;
        }

        /// <summary>Damage in one part costs that part only, unless it reaches the statistics or the settings.</summary>
        public static PlayerData Read(BinaryReader reader, float profileVersion)
        {
            var data = new PlayerData();
            if (!Guard("Money, Experience and Level had to be reset!", () => data.ReadMoney(reader)))
            {
                data.money = 50000;
                data.experience = 0;
                data.Level = 1;
            }
            Guard("Some unimportant stuff had to be reseted!", () => data.ReadProgress(reader, profileVersion));
            Guard("Skills and Loans had to be reset!", () => data.ReadSkillsAndLoan(reader));
            if (profileVersion > 2.2f && !Guard("Paragon Levels couldn't be loaded!", () => data.ReadParagon(reader)))
            {
                data.ParagonLevel = 0;
                data.ParagonXP = 0;
                data.ParagonProgress = 0;
            }
            data.PlayerStats = PlayerStats.Read(reader, profileVersion);
            data.settings = KrGameSettings.GameSettingsData.ReadBinary(reader, profileVersion);
            return data;
        }

        /// <summary>
        /// Tells the rest of the game what this data holds for it: the loan, the player's options and the HUD's progress.
        /// </summary>
        internal void Activate()
        {
            KrFinanceBank.ForgetTimes();
            if (ActiveLoan is { } loan)
            {
                loan.EcoTimeStamp = loanTimeStamp;
                loan.ActiveTime = loanActiveTime;
            }
            if (settings is not null) KrGameSettings.DataInstance = settings;
            ShowProgress();
        }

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

        private void WriteLoan(BinaryWriter writer)
        {
            WriteBoolean(writer, ActiveLoan is not null);
            if (ActiveLoan is not { } loan) return;
            WriteString(writer, loan.PackageID);
            WriteSingle(writer, loan.EcoTimeStamp);
            WriteSingle(writer, loan.ActiveTime);
        }

        private void ReadMoney(BinaryReader reader)
        {
            money = ReadInt32(reader);
            experience = ReadInt32(reader);
            Level = ReadInt32(reader);
            if (money < 0 || Level < 0) throw new SerializerException("Money and level can't be below 0.");
        }

        private void ReadProgress(BinaryReader reader, float version)
        {
            BankruptCounter = ReadInt32(reader);
            dayTime = ReadSingle(reader);
            activeAtomsphereSequenceId = ReadInt32(reader);
            atmosphereSequenceTime = ReadSingle(reader);
            nextAtmosphereEvent = ReadSingle(reader);
            int types = CheckCount(reader, ReadInt32(reader));
            for (int i = 0; i < types; i++) unlockedBuildingTypes.Add((KrBuildingType)ReadInt32(reader));
            ecoCycleTime = ReadSingle(reader);
            ecoCycleCount = ReadUInt32(reader);
            if (version > 1.1f)
            {
                ecoCycleDuration = ReadSingle(reader);
                newEcoCycleDuration = ReadSingle(reader);
            }
            unlockedEvoStage = (KrEVOStage)ReadInt32(reader);
            if (version > 0.1f) unlockedEvoStageBarriers = (KrEVOStage)ReadInt32(reader);
            foreach (KrEVOStage stage in stages) workshopBuilt[stage] = ReadBoolean(reader);
            foreach (KrEVOStage stage in stages) gasstationBuilt[stage] = ReadBoolean(reader);
            UpdateGasstationsBuilt();
            UpdateWorkshopsBuilt();
            ownedBuildings = ReadInt32(reader);
            Employees = ReadInt32(reader);
            if (version > 1.2f) Highscore = ReadInt32(reader);
        }

        private void ReadSkillsAndLoan(BinaryReader reader)
        {
            int branches = CheckCount(reader, ReadInt32(reader));
            for (int i = 0; i < branches; i++) LearnedSkills[(SkillBranchID)ReadInt32(reader)] = ReadInt32(reader);
            availableSkillPoints = ReadInt32(reader);
            usedSkillPoints = ReadInt32(reader);
            if (!ReadBoolean(reader)) return;
            string loan = ReadString(reader);
            loanTimeStamp = ReadSingle(reader);
            loanActiveTime = ReadSingle(reader);
            if (KrFinanceBank.Instance.GetLoanPackage(loan) is not null) currentLoanID = loan;
            else Log.Warning($"The bank has no loan \"{loan}\": it is taken off the company.");
        }

        private void ReadParagon(BinaryReader reader)
        {
            ParagonLevel = ReadInt32(reader);
            ParagonProgress = ReadSingle(reader);
            ParagonXP = ReadUInt64(reader);
            if (ParagonLevel < 0) throw new SerializerException("The paragon level can't be below 0.");
        }
    }
}
