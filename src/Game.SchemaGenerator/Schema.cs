namespace Game.SchemaGenerator;

/// <summary>A schema table as it was read. The head of the table itself explains its form.</summary>
sealed class Schema(string name)
{
    RecordLine? last;

    public string Name => name;
    public List<RecordLine> States { get; } = [];
    public List<RecordLine> Events { get; } = [];
    public List<string> Tokens { get; } = [];
    public List<string> Scenes { get; } = [];
    public List<string> Prefabs { get; } = [];

    public void Read(string line)
    {
        var words = line.Split([' '], StringSplitOptions.RemoveEmptyEntries);
        if (words.Length == 0 || words[0][0] == '#') return;
        if (line[0] == ' ')
        {
            if (last is null) throw new FormatException("There is nothing that this line could continue.");
            last.Properties.AddRange(words.Select(word => new PropertyWord(word)));
            return;
        }
        switch (words[0])
        {
            case "state" when words.Length >= 4: States.Add(last = State(words)); break;
            case "event" when words.Length >= 5: Events.Add(last = Event(words)); break;
            case "tokens": Tokens.AddRange(words.Skip(1)); break;
            case "scenes": Scenes.AddRange(words.Skip(1)); break;
            case "prefabs": Prefabs.AddRange(words.Skip(1)); break;
            default: throw new FormatException($"'{line}' is no complete line of a schema table.");
        }
    }

    static RecordLine Event(string[] words) => new(words, 5) { RaisedBy = words[3], OnEntityBy = words[4] };

    RecordLine State(string[] words)
    {
        var names = words[2].Split(':');
        words[2] = names[0];
        var state = new RecordLine(words, 4) { Key = words[3] };
        if (names.Length == 1) return state;
        state.Base = States.Find(other => other.Name == names[1])
            ?? throw new FormatException($"No state named {names[1]} stands above.");
        return state;
    }
}

/// <summary>A state or an event.</summary>
sealed class RecordLine(string[] words, int head)
{
    public string Id => words[1];
    public string Name => words[2];
    public string Key { get; set; } = "";
    public RecordLine? Base { get; set; }
    public string RaisedBy { get; set; } = "";
    public string OnEntityBy { get; set; } = "-";
    public bool IsOnEntity => OnEntityBy != "-";
    public List<PropertyWord> Properties { get; } = [.. words.Skip(head).Select(word => new PropertyWord(word))];

    public IEnumerable<PropertyWord> AllProperties => Base is null ? Properties : Base.AllProperties.Concat(Properties);
}

/// <summary>
/// A property such as TeamId:0..8@sender, and the type, storage and encoding that follow from its kind.
/// </summary>
sealed class PropertyWord
{
    public PropertyWord(string word)
    {
        var parts = word.Split(':');
        if (parts.Length != 2) throw new FormatException($"'{word}' is not of the form name:kind.");
        Name = parts[0];
        var marks = parts[1].Split('^', '@');
        var range = marks[0].Split([".."], StringSplitOptions.None);
        (Type, Slot, Encoding) = marks[0] switch
        {
            _ when range.Length == 2 && range[0] == "0" => ("int", "Whole", $"WholeProperty(\"{Name}\", {range[1]})"),
            _ when range.Length == 2 => ("float", "Real", $"RealProperty(\"{Name}\", {range[0]}f, {range[1]}f)"),
            "int" => ("int", "Whole", $"WholeProperty(\"{Name}\")"),
            "flag" => ("bool", "Flag", $"FlagProperty(\"{Name}\")"),
            "ascii" => ("string?", "Text", $"TextProperty(\"{Name}\", true)"),
            "text" => ("string?", "Text", $"TextProperty(\"{Name}\", false)"),
            "vector" => ("Vector3", "Vector", $"VectorProperty(\"{Name}\")"),
            "entity" => ("NetworkId", "Entity", $"EntityProperty(\"{Name}\")"),
            "pose" => ("NetworkTransform", "Pose", $"PoseProperty(\"{Name}\")"),
            var token when token.EndsWith("Token", StringComparison.Ordinal) =>
                ($"{token}?", $"Token<{token}>", $"TokenProperty<{token}>(\"{Name}\")"),
            var other => throw new FormatException($"There is no kind of property named '{other}'."),
        };
        foreach (var mark in marks.Skip(1))
            Encoding += mark == "sender" ? " { IsSender = true }" : $" {{ Priority = {mark} }}";
    }

    public string Name { get; }
    public string Type { get; }
    public string Slot { get; }
    public string Encoding { get; }
    public bool IsReadOnly => Slot == "Pose";
}
