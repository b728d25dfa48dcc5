Console.WriteLine("Brightfall");
