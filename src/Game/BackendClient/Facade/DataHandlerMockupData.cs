using DataManagement.DataTransferObjects;

namespace DataManagement
{
    /// <summary>A player who owns enough to try the screens with, as long as no real one is known.</summary>
    public static class DataHandlerMockupData
    {
        public static readonly ProfileDto ProfileData = new()
        {
            PlayerName = "TEST-USER", UserID = 4565654, Trophies = 135, Level = 37,
            ArenaRewards =
            [
                Step(0, 50, new("sdgdsg", "Helicopter", "heli", 10), new("asrfge", "Mine", "mines", 10)) with
                {
                    RewardObtained = true,
                },
                Step(0, 100, new("asfsafh", "MedKit", "medkit", 10), new("sdgdsg", "Bunker", "bunker", 10)),
                Step(0, 150, new("asrfge", "Fury", "power_up_fury", 7), new("asfsafh", "Jeep", "jeep", 7)),
                Step(0, 200, new("sdgdsg", "Mortar", "mortar", 5), new("asrfge", "Tent", "tent", 7)),
                Step(1, 300, new("sdgdsg", "Ufo", "ufo", 8), new("asrfge", "MissleTank", "missle_tank", 8)),
                Step(1, 350, new("sdgdsg", "FlamethrowerTank", "flame_thrower_tank", 6),
                    new("asrfge", "BoomCarLab", "boom_car_lab", 6)),
                Step(1, 400, new("sdgdsg", "Wasp", "wasp", 5), new("asrfge", "TankFactory", "tank_factory", 5)),
            ],
        };

        static ArenaRewardDto Step(int arena, int trophies, params ObtainableDto[] choices) =>
            new() { ArenaID = arena, TrophiesToUnlock = trophies, Selectable = true, Obtainables = choices };
    }
}

namespace DataManagement.DataTransferObjects
{
    public sealed record ProfileDto
    {
        public string PlayerName { get; init; } = "";
        public long UserID { get; init; }
        public int Trophies { get; init; }
        public int Level { get; init; }
        public IReadOnlyList<ArenaRewardDto> ArenaRewards { get; init; } = [];
    }

    /// <summary>A step of the trophy road, with the things to choose from.</summary>
    public sealed record ArenaRewardDto
    {
        public int ArenaID { get; init; }
        public int Type { get; init; }
        public int TrophiesToUnlock { get; init; }
        public bool Selectable { get; init; }
        public bool RewardObtained { get; init; }
        public IReadOnlyList<ObtainableDto> Obtainables { get; init; } = [];
    }

    public sealed record ObtainableDto(
        string ObtainableID, string ObtainableName, string ObtainableSpriteName, int ObtainableCount = 1)
    {
        public int ObtainableType { get; init; }
        public bool Obtained { get; init; }
    }
}
