Console.WriteLine("Brindlecove");
